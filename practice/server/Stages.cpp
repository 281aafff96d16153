// The stages: fights, sweeps and star boxes, and what they give.

#include "Fight.h"
#include "Game.h"
#include "Teams.h"

#include <algorithm>

namespace {

constexpr int starsOfVictory = 3; // one less for each of the first two who fall

// Every so often, as its rate says; the first fight gives everything.
bool drops(const Value& drop, int fights)
{
    return fights % std::max(1, 100 / std::max(1, drop["rate"].toInt())) == 0;
}

void gainPlayerExp(Call& call, int exp)
{
    Value user = call.player.user();
    const int highest = static_cast<int>(call.world.table("userlv").size());
    exp += user["exp"].toInt();
    int level = user["level"].toInt();
    for (Value row = call.world.table("userlv")[level - 1]; level < highest && exp >= row["needExp"].toInt();
         row = call.world.table("userlv")[level - 1]) {
        exp -= row["needExp"].toInt();
        ++level;
        call.player.give("mp", call.world.table("userlv")[level - 1]["mpRecover"].toInt());
    }
    user.set("level", level);
    user.set("exp", exp);
}

void gainHeroExp(const World& world, Value hero, int exp)
{
    const Value card = world.row("card", hero["card_id"]);
    const int highest = card["heroEvoLevel"][hero["evo_level"].toInt()].toInt();
    exp += hero["exp"].toInt();
    int level = hero["level"].toInt();
    while (level < highest && exp >= world.table("userlv")[level - 1]["heroExp"].toInt()) {
        exp -= world.table("userlv")[level - 1]["heroExp"].toInt();
        ++level;
    }
    hero.set("level", level);
    hero.set("exp", exp);
}

struct Loot {
    Value items = Value::object(); // counts
    Value pieces = Value::list(), cards = Value::list(); // as replies tell of new ones
};

// What falls in so many fights. The player has the pieces and cards already.
Loot lootOf(Call& call, const Value& stage, int times)
{
    Loot loot;
    int fights = call.player.state["fights"].toInt();
    for (int i = 0; i < times; ++i, ++fights) {
        for (const Value& drop : stage["getProp"].items())
            if (drops(drop, fights))
                loot.items.set(drop["id"].text(), loot.items[drop["id"]].toInt() + 1);
        for (const Value& drop : stage["getEquip"].items())
            if (drops(drop, fights))
                loot.pieces.push(call.player.addEquipment(call.world, Value::object({{"equip_id", drop["id"]}})));
        for (const Value& drop : stage["getCard"].items())
            if (drops(drop, fights))
                loot.cards.push(
                    call.player.heroUpdate(call.player.addHero(call.world, Value::object({{"card_id", drop["id"]}}))));
    }
    call.player.state.set("fights", fights);
    return loot;
}

// Gives what a stage gives, so many times over, and answers how the client reads it.
Value reward(Call& call, const Value& stage, const std::vector<Value>& heroes, int times)
{
    const int exp = stage["exp"].toInt() * times;
    const int gold = stage["gold"].toInt() * times;
    gainPlayerExp(call, exp);
    call.player.give("gold", gold);
    Value heroRows = Value::list();
    for (const Value& fighter : heroes) {
        const Value hero = call.player.find("card_list", fighter["id"]);
        gainHeroExp(call.world, hero, exp);
        heroRows.push(hero);
    }

    const Loot loot = lootOf(call, stage, times);
    Value stacks = Value::list();
    for (const auto& [item, count] : loot.items.entries()) {
        call.player.give(item, count.toInt());
        stacks.push(call.player.find("bag_list", item));
    }
    return Value::object({{"result", 1}, {"changeMoney", gold}, {"changeExp", exp}, {"card_list", heroRows},
        {"bag_change", stacks}, {"bag_change_show", loot.items.empty() ? Value::list() : Value::list({loot.items})},
        {"equip_change", loot.pieces}, {"card_change", loot.cards}, {"costItemCount", 0}});
}

// What the fight has cost stands among the changes too, behind the loot.
void addSpent(Call& call, Value result, const Value& thing)
{
    Value stacks = result["bag_change"];
    const std::vector<Value> loot = stacks.items();
    const bool isAmongLoot = std::ranges::any_of(loot, [&](const Value& stack) { return stack["id"].same(thing); });
    if (isAmongLoot || kindOf(thing) == Kind::Currency)
        return;
    stacks.push(call.player.stackOf(thing));
    result.set("costItemCount", result["costItemCount"].toInt() + 1);
}

// Opens the stage after this one, if winning it was the last thing that kept it closed. The client hears of
// it with each victory until it has won there, since a reply may get lost.
int openNext(Call& call, const std::string& list, const Value& stage)
{
    const std::vector<Value> stages = stagesOf(call.world, list);
    const auto own = std::ranges::find_if(stages, [&](const Value& other) { return other["id"].same(stage["id"]); });
    if (own == stages.end() || own + 1 == stages.end())
        return 0;
    const Value next = own[1];
    if (const Value open = call.player.find(list, next["id"]); !open.isNull())
        return open["stars"].truthy() ? 0 : next["id"].toInt();
    call.player.find(list, stage["id"]).set("state", 2);
    call.player.state[list].push(Value::object(
        {{"id", next["id"]}, {"barrier_id", next["id"]}, {"state", 1}, {"stars", 0}, {"count", next["daynum"]}}));
    if (list == "barrier_list" && !next["parent"].same(stage["parent"]))
        call.player.state["pointaward_list"].push(
            Value::object({{"id", stage["parent"]}, {"pointarean_id", stage["parent"]}, {"canget", 1}}));
    return next["id"].toInt();
}

Value stageRecord(Call& call, const std::string& list, const Value& stage)
{
    Value record = call.player.find(list, stage["id"]);
    if (record.isNull()) {
        record = Value::object({{"id", stage["id"]}, {"barrier_id", stage["id"]}, {"state", 1}, {"stars", 0}});
        call.player.state[list].push(record);
    }
    return record;
}

// The client gives back the tries a day after `sptime`: so that is when this day began.
void countTry(Value record)
{
    const double day = beginningOf(today());
    if (!record["sptime"].same(day)) {
        record.set("sptime", day);
        record.set("role_count", 0);
    }
    record.set("role_count", record["role_count"].toInt() + 1);
}

void start(Call& call, const std::string& list)
{
    const Value stage = call.world.row("barrier", call.sent["id"]);
    if (stage.empty())
        throw Refusal{"Nobody knows this stage."};
    call.player.pay("mp", stage["cost"].toInt());
    for (const auto& [thing, count] : stage["itemcost"].entries())
        call.player.pay(thing, count.toInt());

    const LineUp own = currentTeam(call.player);
    const unsigned seed = stage["id"].toUnsigned() + call.player.state["fights"].toUnsigned();
    const Fight outcome = fight(call.world, own, {stage["foes"].items()}, seed);

    Value record = stageRecord(call, list, stage);
    if (stage["daynum"].truthy())
        countTry(record);
    Value result = Value::object({{"result", 2}, {"bag_change", Value::list()}});
    if (!outcome.isWon)
        call.player.state.set("fights", call.player.state["fights"].toInt() + 1);
    int opened = 0;
    if (outcome.isWon) {
        result = reward(call, stage, own.fighters, 1);
        const int stars = std::max(1, starsOfVictory - outcome.fallen);
        record.set("stars", std::max(stars, record["stars"].toInt()));
        opened = openNext(call, list, stage);
    }
    for (const std::string& thing : stage["itemcost"].keys())
        addSpent(call, result, thing);
    result.set("cur_data", record);
    result.set("cur_pointaward_list", call.player.state["pointaward_list"]);
    result.set(list == "hero_barrier_list" ? "new_hero_barrier" : "new_barrier", opened);
    if (list == "hero_barrier_list" || list == "active_barrier_list")
        result.set("activepoint_list", record);

    call.reply = outcome.record;
    call.reply.set("bg", stage["bg"]);
    call.reply.set("isOrd", true);
    call.reply.set("fightID", stage["id"]);
    call.reply.set("result", result);
    if (stage["isBoss"].truthy())
        call.reply.set("sound", "music_boss");
}

void sweep(Call& call, const std::string& list)
{
    const Value stage = call.world.row("barrier", call.sent["id"]);
    const int times = call.sent["num"].toInt();
    const Value record = call.player.find(list, stage["id"]);
    if (record["stars"].toInt() < starsOfVictory || times < 1)
        throw Refusal{"Win this stage with three stars first."};
    call.player.pay("mp", stage["cost"].toInt() * times);
    call.player.pay(call.world.setting("sweepItem"), times);
    Value result = reward(call, stage, currentTeam(call.player).fighters, times);
    addSpent(call, result, call.world.setting("sweepItem"));
    result.set("cur_data", record);
    call.reply.set("result", result);
}

void openStarBox(Call& call)
{
    Value award = call.player.find("pointaward_list", call.sent["aid"]);
    if (!award["canget"].truthy())
        throw Refusal{"This box is empty."};
    award.set("canget", 0);
    const Value box = call.world.row("pvearea", call.sent["aid"])["starBox"];
    call.player.give(box, 1);
    call.reply.set("aid", call.sent["aid"]);
    call.reply.set("bag_change", Value::list({call.player.find("bag_list", box)}));
    call.reply.set("pointaward_list", call.player.state["pointaward_list"]);
}

// They rest by turns, the last one first.
void tellTimes(Call& call)
{
    constexpr int hour = 3600, turn = 3 * hour;
    const int now = static_cast<int>(timeNow());
    Value kept = call.player.kept("activities");
    if (!kept.has("since"))
        kept.set("since", now - hour);
    const int turns = (now - kept["since"].toInt()) / turn, begin = kept["since"].toInt() + turns * turn;
    Value open = Value::object();
    Value next = Value::object();
    const std::vector<Value> activities = call.world.table("activePoint").items();
    const std::size_t resting = (activities.size() - 1 + turns) % activities.size();
    for (std::size_t i = 0; i < activities.size(); ++i) {
        const int from = i == resting ? begin + turn : begin;
        (i == resting ? next : open).set(activities[i]["id"].text(), Value::list({Value::list({from, from + turn})}));
    }
    call.reply.set("open", open);
    call.reply.set("nextOpen", next);
}

void saveGroup(Call& call)
{
    Value card = call.player.find("card_list", call.sent["id"]);
    if (card.isNull())
        throw Refusal{"This hero is not yours."};
    card.set("group", call.sent["group"]);
    call.reply.set("result", card);
}

const Commands commands{
    {"barrier/start", [](Call& call) { start(call, "barrier_list"); }},
    {"barrier/HeroPointStart", [](Call& call) { start(call, "hero_barrier_list"); }},
    {"barrier/ActivePointStart", [](Call& call) { start(call, "active_barrier_list"); }},
    {"barrier/groupStart", [](Call& call) { start(call, "combin_barrier_list"); }},
    {"barrier/sweep", [](Call& call) { sweep(call, "barrier_list"); }},
    {"barrier/groupsweep", [](Call& call) { sweep(call, "combin_barrier_list"); }},
    {"barrier/getStartAward", openStarBox},
    {"barrier/getTimer", tellTimes},
    {"card/saveGroup", saveGroup},
};

}
