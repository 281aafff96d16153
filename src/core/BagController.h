#pragma once

#include "core/BaseController.h"

// Uses, sells, merges and dissolves what the player owns. Each call sends one command. Its reply is
// stored at once, the player reads in a box what he has got, and the current panel hears which data
// have changed. A screen that wants the reply itself, for gains, an effect or a message of its own,
// sets `callback`:
//
//     const auto bag = make<BagController>();
//     bag->callback = whileAlive(this, [this](const Value& reply) { playMerge(reply["soul_id"]); });
//     bag->resolve(Value::object({{"soul_id", souls}, {"rank", rank}}));
//
// The fields may be changed right after the call.
class BagController : public BaseController {
public:
    void useItem(const Value& fields); // item_id, item_num: as many as the player typed
    void openBox(const Value& fields); // item_id, item_need, item_count; no box: the screen shows the goods
    void useSelectBoxItem(const Value& fields); // item_id, select_id, select_num, select_evo
    void learnSkill(const Value& fields); // item_id: the book of a scroll

    void combineItem(const Value& fields); // id: the recipe
    void groupSell(const Value& fields); // item_ids; type: "card", "item", "summon" or "equip"

    // Souls. The screens tell what has come of it.
    void soulChange(const Value& fields); // card_id, soul_id, soul_index: a hero wears a soul
    void resolveCard(const Value& fields); // card_id: a hero becomes souls
    void resolve(const Value& fields); // soul_id: the souls that merge, rank
};
