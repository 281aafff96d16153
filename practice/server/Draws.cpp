// Heroes whom players draw.

#include "Game.h"

#include <random>

namespace {

constexpr int StartingHero = 40009;

// One draw after the other. What comes depends only on how often the player has drawn before.
class Draws {
public:
    explicit Draws(Call& call) : _call(call) { }

    void next()
    {
        _number = _call.player.state["draws"].toInt() + 1;
        _call.player.state.set("draws", _number);
    }
    bool isEvery(int count) const { return _number % count == 0; }

    // An update of the new hero.
    Value hero() const
    {
        const Value drawn = Value::object({{"card_id", pick()["id"]}});
        return _call.player.heroUpdate(_call.player.addHero(_call.world, drawn));
    }

    // The player's stack of pieces of a hero, with a new one. Every third is of the hero on offer.
    Value shard() const
    {
        Value shard = _call.world.parsedSetting("brokenPart")[0];
        if (!isEvery(3)) {
            const Value hero = pick()["id"];
            for (const Value& item : _call.world.table("item").items())
                if (item["awardsCard"][1]["id"].same(hero))
                    shard = item["id"];
        }
        _call.player.give(shard, 1);
        return _call.player.find("bag_list", shard);
    }

private:
    // By their rates, among all whom the player's level allows. The first draw brings somebody new.
    Value pick() const
    {
        std::vector<Value> heroes;
        int total = 0;
        for (const Value& hero : _call.world.table("card").items()) {
            const bool isKnown = _number == 1 && hero["id"].same(StartingHero);
            if (!hero["cardRate"].truthy() || isKnown
                || hero["cardLevel"].toInt() > _call.player.user()["level"].toInt())
                continue;
            heroes.push_back(hero);
            total += hero["cardRate"].toInt();
        }
        int chance = static_cast<int>(std::mt19937(_number)() % total);
        for (const Value& hero : heroes)
            if ((chance -= hero["cardRate"].toInt()) < 0)
                return hero;
        return {};
    }

    Call& _call;
    int _number = 0;
};

void pay(Call& call, const char* currency, int draws = 1)
{
    const Value prices = call.world.parsedSetting("lotteryCost");
    call.player.pay(currency, draws * prices[currency == std::string("gem") ? 1 : 0].toInt());
}

void drawOne(Call& call)
{
    pay(call, call.sent["type"].same(1) ? "gem" : "point");
    Draws draws(call);
    draws.next();
    const bool isShardAlone = draws.isEvery(5);
    if (!isShardAlone)
        call.reply.set("card", draws.hero());
    const bool hasShard = isShardAlone || draws.isEvery(3);
    call.reply.set("bag_change", hasShard ? Value::list({draws.shard()}) : Value::list());
    call.reply.set("bag_change_count", hasShard ? 1 : 0);
}

void drawTen(Call& call)
{
    call.player.pay("gem", call.world.setting("lotterytenCost").toInt());
    Draws draws(call);
    Value heroes = Value::list();
    for (int i = 0; i < 10; ++i) {
        draws.next();
        heroes.push(draws.hero());
    }
    call.reply.set("card", heroes);
}

// Half of them bring only pieces of a hero.
void drawTenByPoints(Call& call)
{
    pay(call, "point", 10);
    Draws draws(call);
    Value heroes = Value::list(), shards = Value::list();
    for (int i = 0; i < 10; ++i) {
        draws.next();
        if (draws.isEvery(2))
            heroes.push(draws.hero());
        else
            shards.push(Value::list({draws.shard()}));
    }
    call.reply.set("card", heroes);
    call.reply.set("bag_change", shards);
}

const Commands commands{
    {"card/lottery", drawOne},
    {"card/lotteryten", drawTen},
    {"card/pointTenLottery", drawTenByPoints},
};

}
