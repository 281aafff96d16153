// The player's beasts: their meals, and the one that goes to battle.

#include "Game.h"

namespace {

constexpr int MealGain = 100, RichMealGain = 500;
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
    const bool goesOn = meal.same(WholeDay) && meals < mealsADay && call.player.user()["gold"].toInt() >= price;
    call.reply.set("growInfo", Value::list({beast, gain, NumberScale, goesOn ? 2 : 1}));
    call.reply.set("count", meals);
}

void sendToBattle(Call& call)
{
    ownBeast(call, call.sent["index"]);
    for (const Value& seals : call.player.state["role_beastseal_list"].items())
        for (const Value& sealed : seals["beastSeal"].items())
            if (sealed.same(call.sent["index"]))
                throw Refusal{"This beast is sealed in a hero."};
    call.player.user().set("beastId", call.sent["index"]);
}

const Commands commands{
    {"beast/getBeastInfo", tellBeasts},
    {"beast/grow", feed},
    {"beast/up", sendToBattle},
    {"beast/down", [](Call& call) { call.player.user().set("beastId", 0); }},
};

}
