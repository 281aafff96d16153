// The player's beasts: their meals and fights, what they pass on, and the heroes who carry them.

#include "Fight.h"
#include "Game.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"

namespace {

constexpr int MealGain = 100, RichMealGain = 500, HuntGain = 500, InheritPrice = 100;
constexpr double NumberScale = 0.3;
enum Meal { Normal, Rich, WholeDay };

Value ownBeast(const Call& call, const Value& beast)
{
    const Value exp = call.player.state["role_beast"][beast];
    if (exp.isNull())
        throw Refusal{"This beast is not yours yet."};
    return exp;
}

void tellBeasts(Call& call)
{
    const Value beasts = call.player.state["role_beast"];
    call.reply.set("info", beasts.empty() ? Value::list() : beasts);
    call.reply.set("grow", call.player.state["beast_meals"].toInt());
}

void feed(Call& call)
{
    const Value beast = call.sent["index"], meal = call.sent["type"];
    const int exp = ownBeast(call, beast).toInt();
    const int meals = call.player.state["beast_meals"].toInt() + 1;
    const int mealsADay = call.player.vip(call.world)["feedTime"].toInt();
    if (meals > mealsADay)
        throw Refusal{"Your beasts are full for today."};
    const bool isRich = meal.same(Rich);
    const int price = call.world.setting(isRich ? "feed_gem" : "feed_gold").toInt();
    call.player.pay(isRich ? "gem" : "gold", price);
    const int gain = isRich ? RichMealGain : MealGain;
    call.player.state["role_beast"].set(beast.text(), exp + gain);
    call.player.state.set("beast_meals", meals);
    const bool goesOn = meal.same(WholeDay) && meals < mealsADay && call.player.user()["gold"].toNumber() >= price;
    call.reply.set("growInfo", Value::list({beast, gain, NumberScale, goesOn ? 2 : 1}));
    call.reply.set("count", meals);
}

void sendToBattle(Call& call)
{
    ownBeast(call, call.sent["index"]);
    if (contains(call.player.beastSeals()["beastSeal"], call.sent["index"]))
        throw Refusal{"This beast is sealed in a hero."};
    call.player.user().set("beastId", call.sent["index"]);
}

// --- Hunting

void showTop(Call& call)
{
    Value top = Value::list();
    std::vector<Value> others = rivals(call.world);
    const int level = call.world.row("beastground", call.sent["index"])["level"].toInt();
    int seconds = 40 + level;
    for (auto rival = others.rbegin(); rival != others.rend(); ++rival)
        if ((*rival)["level"].toInt() >= level) {
            const int rank = static_cast<int>(top.size()) + 1;
            seconds += 7 + rank;
            top.push(Value::object(
                {{"index", rank}, {"name", (*rival)["name"]}, {"time", std::to_string(seconds) + " seconds"}}));
        }
    call.reply.set("top", top);
    call.reply.set("index", call.sent["index"]);
}

void hunt(Call& call)
{
    const Value beast = call.sent["index"], ground = call.world.row("beastground", beast);
    if (!ground["isOpen"].truthy() || call.player.user()["level"].toInt() < ground["levelLimit"].toInt())
        throw Refusal{"This beast hides from you."};
    for (const auto& [thing, count] : ground["cost"].entries())
        call.player.pay(thing, count.toInt());
    const int hunts = call.player.state["beast_hunts"].toInt();
    call.player.state.set("beast_hunts", hunts + 1);

    const Value foe = Value::object({{"place", 1}, {"card_id", ground["foe"]}, {"level", ground["level"]}});
    const Fight outcome = fight(call.world, currentTeam(call.player), {{foe}}, beast.toUnsigned() + hunts);
    call.reply = outcome.record;
    call.reply.set("bg", "map16");
    Value result = Value::object({{"result", outcome.isWon ? 1 : 2}, {"bag_change", Value::list()}});
    if (outcome.isWon) {
        call.player.note("beast_win");
        const Value cord = call.world.setting("beastseal_cost_id");
        call.player.give(cord, 1);
        result.set("bag_change", Value::list({call.player.find("bag_list", cord)}));
        result.set("bag_change_show", Value::list({Value::object({{cord.text(), 1}})}));
        const int exp = call.player.state["role_beast"][beast].toInt() + HuntGain;
        call.player.state["role_beast"].set(beast.text(), exp);
        call.reply.set("beast", Value::object({{beast.text(), exp}}));
    }
    call.reply.set("result", result);
    call.reply.set("isBeastPoint", true);
    call.reply.set("cost", Value::list({ground["cost"]}));
}

// --- Passing on experience: each beast gives once, and receives once.

void tellHeirs(Call& call)
{
    for (const char* list : {"inherit", "accept"}) {
        const Value done = call.player.state[std::string("beast_") + list];
        call.reply.set(list, done.isNull() ? Value::object() : done);
    }
}

void mark(Call& call, const std::string& list, const Value& beast)
{
    Value done = call.player.state[list];
    if (done.isNull()) {
        done = Value::object();
        call.player.state.set(list, done);
    }
    if (done[beast].truthy())
        throw Refusal{"This beast has done so already."};
    done.set(beast.text(), 1);
}

void passOn(Call& call)
{
    const Value giver = call.sent["beastId"], taker = call.sent["acceptId"];
    const int given = ownBeast(call, giver).toInt(), before = ownBeast(call, taker).toInt();
    if (giver.same(taker))
        throw Refusal{"Choose two beasts."};
    call.player.pay("gem", InheritPrice);
    mark(call, "beast_inherit", giver);
    mark(call, "beast_accept", taker);
    call.player.state["role_beast"].set(giver.text(), 1); // one with nothing is gone
    call.player.state["role_beast"].set(taker.text(), before + given);
    call.reply.set("res", before + given);
}

// --- Sealing

void sealBeast(Call& call)
{
    const Value beast = call.sent["beastId"], hero = call.sent["ninjaId"], method = call.sent["sealMethod"];
    ownBeast(call, beast);
    const Value owned = call.player.find("card_list", hero);
    Value seals = call.player.beastSeals();
    if (owned.isNull() || !seals["sealData"][hero].isNull() || contains(seals["beastSeal"], beast))
        throw Refusal{"One of the two is bound already."};
    const Value terms = call.world.parsedSetting("sealCost")[method];
    call.player.pay(call.world.setting("beastseal_cost_id"), terms[1].toInt());
    call.reply.set("bag_num", terms[1]);

    const int tries = call.player.state["beast_seals"].toInt();
    const bool holds = method.same(1) || tries % 5 % 2 == 0; // three of five
    if (method.same(0))
        call.player.state.set("beast_seals", tries + 1);
    if (!holds)
        return;
    const Value row = call.world.row("beast", beast), card = owned["card_id"];
    const bool isLiked = contains(row["ninjaSP"][0], card) || contains(row["ninjaSP"][1], card);
    seals["sealData"].set(hero.text(),
        Value::object({{"beast", beast.toInt()}, {"type", method.toInt()},
            {"blood", isLiked ? row["blood"][method] : Value::list()}}));
    seals["beastSeal"].push(beast.toInt());
    if (call.player.user()["beastId"].same(beast))
        call.player.user().set("beastId", 0);
    call.reply.set("sealData", seals);
}

void releaseBeast(Call& call)
{
    call.player.freeBeast(call.sent["ninjaId"]);
    call.reply.set("releaseData", call.player.beastSeals());
}

const Renewal meals(Renewal::Day, [](Call& call) { call.player.state.remove("beast_meals"); });

const Commands commands{
    {"beast/getBeastInfo", tellBeasts},
    {"beast/grow", feed},
    {"beast/up", sendToBattle},
    {"beast/down", [](Call& call) { call.player.user().set("beastId", 0); }},
    {"beast/showTop", showTop},
    {"beast/fight", hunt},
    {"beast/initInherit", tellHeirs},
    {"beast/beastInherit", passOn},
    {"beast/beastSeal", sealBeast},
    {"beast/removeBeast", releaseBeast},
};

}
