// Summons: levels for gems, stars and new forms for items, and their places with the heroes.

#include "Game.h"

#include <algorithm>

namespace {

constexpr int StarsInRing = 9, LastRing = 7;

Value sentSummon(Call& call)
{
    const Value summon = call.player.find("summon_list", call.sent["summon_id"]);
    if (summon.isNull())
        throw Refusal{"You have no such summon."};
    return summon;
}

void payItems(Call& call, const Value& costs)
{
    for (const auto& [item, count] : costs.entries())
        call.player.pay(item, count.toInt());
    call.reply.set("itemCost", costs);
}

void raiseLevel(Call& call, int levels)
{
    Value summon = sentSummon(call);
    const int before = summon["level"].toInt();
    const int after = std::min(before + levels, call.player.user()["level"].toInt());
    int price = 0;
    for (int level = before; level < after; ++level)
        price += call.world.table("userlv")[level]["summonGem"].toInt(); // its first row is level 1
    call.player.pay("gem", price);
    summon.set("level", std::max(before, after));
    call.reply.set("change_summon", summon);
}

void addStar(Call& call)
{
    Value summon = sentSummon(call);
    const int ring = summon["summon_break_level"].toInt();
    if (ring >= LastRing)
        throw Refusal{"This summon has all its stars."};
    payItems(call, call.world.row("summon", summon["summon_id"])["summonStarItem"][ring]);
    const int stars = summon["summon_star_level"].toInt() + 1;
    summon.set("summon_star_level", stars % StarsInRing);
    summon.set("summon_break_level", ring + stars / StarsInRing);
    call.reply.set("summonModel", summon);
}

void evolve(Call& call)
{
    Value summon = sentSummon(call);
    const Value row = call.world.row("summon", summon["summon_id"]);
    const int next = summon["summon_evo_level"].toInt() + 1;
    if (row["summonEvoCardSkin"][next].isNull())
        throw Refusal{"This summon has no further form."};
    payItems(call, row["summonEvoItem"][next]);
    summon.set("summon_evo_level", next);
    call.reply.set("summonModel", summon);
    call.reply.set("summonskillModel", call.player.find("summon_skill_list", summon["summon_skill_id"]));
}

// --- With the heroes

Value placesOf(const Value& hero)
{
    return Value::object({{"equip_summon", hero["equip_summon"]}, {"summon_state", hero["summon_state"]}});
}

void tellBinding(Call& call, Value summon, const Value& hero)
{
    if (summon.isNull())
        return;
    summon.set("summon_card_id", hero.text());
    summon.set("summon_use_flg", hero.truthy() ? 1 : 0);
    call.reply["summon_ret"].push(summon);
}

// Who stood there before is free again.
void fillPlace(Call& call, bool isBound)
{
    const Value summon = sentSummon(call);
    Value hero = call.player.find("card_list", call.sent["card_id"]);
    const int place = call.sent["pos"].toInt();
    Value bound = hero["equip_summon"].copy();
    call.reply.set("summon_ret", Value::list());
    tellBinding(call, call.player.find("summon_list", bound[place]), 0);
    if (isBound)
        tellBinding(call, summon, hero["id"]);
    bound.set(place, isBound ? summon["id"] : Value(0));
    hero.set("equip_summon", bound);
    call.reply.set("card_ret", placesOf(hero));
}

void openPlace(Call& call)
{
    Value hero = call.player.find("card_list", call.sent["card_id"]);
    Value states = hero["summon_state"].copy();
    const auto all = states.items();
    const auto locked = std::ranges::find_if(all, [](const Value& state) { return state.toInt() != 1; });
    if (locked == all.end())
        throw Refusal{"All places of this hero are open."};
    const int place = static_cast<int>(locked - all.begin());
    payItems(call, call.world.row("card", hero["card_id"])["unlockItem"][place]);
    states.set(place, 1);
    hero.set("summon_state", states);
    call.reply.set("cardChange", placesOf(hero));
}

const Commands commands{
    {"summon/summonUp", [](Call& call) { raiseLevel(call, 1); }},
    {"summon/summonUpTen", [](Call& call) { raiseLevel(call, 10); }},
    {"summon/summonStar", addStar},
    {"summon/summonEvo", evolve},
    {"summon/equipSummon", [](Call& call) { fillPlace(call, true); }},
    {"summon/unequipSummon", [](Call& call) { fillPlace(call, false); }},
    {"summon/unlockPosition", openPlace},
};

}
