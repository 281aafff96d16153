// Heroes who belong together: fusion cards that become better ones, and the sets of the card book.

#include "Game.h"

namespace {

// The card stays the same one, with its members, its level and its skill.
void exchange(Call& call)
{
    Value card = call.player.find("card_list", call.sent["id"]);
    const Value row = call.world.row("card", card["card_id"]);
    if (row["groupEvo"].empty())
        throw Refusal{"This card stays as it is."};
    for (const auto& [item, count] : row["groupItem"].entries())
        call.player.pay(item, count.toInt());
    card.set("card_id", row["groupEvo"][0]);
    call.reply.set("itemCost", row["groupItem"]);
    call.reply.set(
        "cardModel", Value::object({{"card_id", card["card_id"]}, {"role_skill_id", card["role_skill_id"]}}));
}

void switchBonus(Call& call)
{
    const bool isOn = call.sent["action"].same("open");
    Value set = call.player.find("cardbook", call.sent["id"]);
    if (set.isNull()) {
        set = Value::object({{"id", call.sent["id"]}});
        call.player.state["cardbook"].push(set);
    }
    set.set("state", isOn ? 1 : 0);
    call.reply.set("res", isOn);
    call.reply.set("cardbook", set);
}

const Commands commands{
    {"card/groupEvo", exchange},
    {"cardbook/init", [](Call& call) { call.reply.set("cardbook", call.player.state["cardbook"]); }},
    {"cardbook/action", switchBonus},
};

}
