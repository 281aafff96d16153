// Heroes who grow beyond their level: training, pills and bloodlines.

#include "Game.h"
#include "Renewal.h"

#include <algorithm>

namespace {

constexpr int BeyondLevel = 40, SilverFactor = 30;
constexpr int BloodStone = 2042007, StonesAtOnce = 5;

// The hero's own row of a list, with what a hero has who has none.
Value growthOf(Call& call, const Value& hero, const char* list, const char* part)
{
    Value row = call.player.find(list, hero);
    if (row.isNull()) {
        row = call.player.heroUpdate(call.player.find("card_list", hero))[part];
        call.player.state[list].push(row);
    }
    return row;
}

// The values go up more often than down, never beyond what the hero's level allows. Gems do better.
void train(Call& call)
{
    const Value hero = call.player.find("card_list", call.sent["card_id"]);
    const int level = hero["level"].toInt();
    const bool isForGems = call.sent["type"].same(2);
    call.player.pay(isForGems ? "gem" : "gold",
        isForGems ? call.world.parsedSetting("foster_gem")[0].toInt() : level * level * SilverFactor);
    Value fosters = growthOf(call, hero["id"], "foster_list", "foster");
    int number = call.player.state["trainings"].toInt();
    Value proposal = Value::object();
    for (const std::string value : {"ninja_atk", "body_atk", "magic_atk", "intel", "mp"}) {
        const int change = number++ % 4 == 3 ? -2 : number % 3 + (isForGems ? 3 : 1);
        proposal.set("tmp_" + value, std::clamp(fosters[value].toInt() + change, 0, level + BeyondLevel));
        fosters.set("tmp_" + value, proposal["tmp_" + value]);
    }
    call.player.state.set("trainings", number);
    call.reply.set("foster_data", proposal);
}

void keepTraining(Call& call)
{
    Value fosters = growthOf(call, call.sent["card_id"], "foster_list", "foster");
    for (const std::string value : {"ninja_atk", "body_atk", "magic_atk", "intel", "mp"})
        fosters.set(value, fosters["tmp_" + value]);
}

void eatPill(Call& call)
{
    const Value item = call.world.row("item", call.sent["item_id"]);
    call.player.pay(item["id"], 1);
    const Value pills = growthOf(call, call.sent["card_id"], "role_pill_list", "pill");
    Value eaten = pills[item["pillType"]];
    const int row = item["quality"].toInt() - 1;
    eaten.set(row, eaten[row].toInt() + 1);
    call.reply.set("pill", pills);
    call.reply.set("remove_item", item["id"]);
}

// One after the other of those that the hero can have.
void wakeBloodline(Call& call)
{
    const int place = call.sent["index"].toInt();
    const int price = call.world.parsedSetting("blood_Cost")[place].toInt();
    call.player.pay(BloodStone, price);

    const Value hero = call.player.find("card_list", call.sent["card_id"]);
    const Value form = call.world.row("card", hero["card_id"])["evoCardskin"][hero["evo_level"].toInt()];
    std::vector<Value> possible = call.world.row("card", form)["bloodafter"].items();
    for (const Value& seals : call.player.state["role_beastseal_list"].items())
        for (const Value& ofBeast : seals["sealData"][hero["id"]]["blood"].items())
            possible.push_back(ofBeast);
    if (possible.empty())
        throw Refusal{"No bloodline sleeps in this hero."};

    const int number = call.player.state["bloodlines_woken"].toInt();
    call.player.state.set("bloodlines_woken", number + 1);
    const Value woken = possible[number % possible.size()];
    const Value blood = growthOf(call, hero["id"], "role_blood_list", "blood");
    blood["blood"].set(place, woken);
    call.reply.set("bagChange", price);
    call.reply.set("blood", woken);
    call.reply.set("card_blood", blood);
}

void buyStones(Call& call)
{
    const Value vip = call.player.vip(call.world);
    const int bought = call.player.state["blood_cost_count"].toInt();
    if (bought >= vip["buyBloodstone"].toInt())
        throw Refusal{"No more blood stones for sale today."};
    call.player.pay("gem", vip["bloodstone"][bought].toInt());
    call.player.give(BloodStone, StonesAtOnce);
    call.player.state.set("blood_cost_count", bought + 1);
    call.reply.set("bag_change", Value::list({call.player.find("bag_list", BloodStone)}));
}

const Renewal stones(Renewal::Day, [](Call& call) { call.player.state.remove("blood_cost_count"); });

const Commands commands{
    {"card/foster", train},
    {"card/fosterexec", keepTraining},
    {"pill/pill", eatPill},
    {"blood/refresh", wakeBloodline},
    {"shop/buyBlood", buyStones},
};

}
