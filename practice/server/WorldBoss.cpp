// The world boss: the rivals have struck him already, each as hard as his level says, and the player does the rest.

#include "Clock.h"
#include "Game.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"
#include "engine/data/Json.h"

#include <algorithm>

namespace {

constexpr int teskar = 41008, teskarsLevel = 40; // a card
constexpr int bossLife = 850'000, damageByLevel = 1500;
constexpr double waitAfterAStrike = 60; // seconds
constexpr int damageForASilver = 10, killAward = 20000;
constexpr double stepOfPower = 0.05;

// What the player's file says: how long until the boss comes (`waits`, from the first question on), what he has done
// to him so far (`value`, `atkCount`, `coin`), his `buff` and the waits that he has paid off (`clearCount`).
Value boss(Call& call)
{
    return call.player.kept("boss");
}

int secondsUntil(Call& call)
{
    Value kept = boss(call);
    if (!kept.has("comes_at"))
        kept.set("comes_at", timeNow() + kept["waits"].toInt());
    return std::max(0, static_cast<int>(kept["comes_at"].toNumber() - timeNow()));
}

// Everybody who has struck him, the strongest first.
std::vector<Value> strikers(Call& call)
{
    std::vector<Value> all;
    for (const Value& rival : rivals(call.world))
        all.push_back(Value::object({{"userName", rival["name"]}, {"value", rival["level"].toInt() * damageByLevel}}));
    if (const int own = boss(call)["value"].toInt(); own > 0)
        all.push_back(Value::object({{"userName", call.player.user()["name"]}, {"value", own}}));
    std::ranges::stable_sort(all, std::greater(), [](const Value& row) { return row["value"].toInt(); });
    return all;
}

int lifeLeft(Call& call)
{
    int life = bossLife;
    for (const Value& striker : strikers(call))
        life -= striker["value"].toInt();
    return std::max(0, life);
}

int waitLeft(Call& call)
{
    return std::max(0, static_cast<int>(boss(call)["cd_time"].toNumber() - timeNow()));
}

// His place among the others; from 1 once he has struck.
int rankOf(Call& call)
{
    const int own = boss(call)["value"].toInt();
    const std::vector<Value> all = strikers(call);
    return std::ranges::count_if(all, [&](const Value& row) { return row["value"].toInt() > own; }) + (own > 0);
}

void tellOwn(Call& call, Value told)
{
    for (const char* key : {"value", "coin", "atkCount", "clearCount"})
        told.set(key, boss(call)[key].toInt());
    told.set("rank", rankOf(call));
    told.set("killerName", boss(call)["killerName"].text());
}

void tellFight(Call& call)
{
    if (secondsUntil(call) > 0)
        throw Refusal{"The boss is still on his way."};
    Value told = Value::object({{"bosshp", bossLife}, {"curHp", lifeLeft(call)}, {"fightCD", waitLeft(call)},
        {"buff", boss(call)["buff"].toNumber()}, {"tops", Value::list()}});
    for (Value striker : strikers(call)) {
        striker.set("rank", told["tops"].size() + 1);
        told["tops"].push(striker);
    }
    tellOwn(call, told);
    call.reply.set("return_data", told);
}

void payForWait(Call& call)
{
    Value kept = boss(call);
    const Value price = parseJson(call.world.setting("worldboss_clear_cd").text()).value_or(Value());
    const int paid = kept["clearCount"].toInt();
    call.player.pay("gem", price[0].toInt() + price[1].toInt() * paid);
    kept.set("clearCount", paid + 1);
}

void strike(Call& call)
{
    Value kept = boss(call);
    const int before = lifeLeft(call);
    if (before == 0) {
        const std::string killer = kept["killerName"].text();
        call.reply = Value::object(
            {{"dead", "Teskar has fallen. The last hit was by " + killer + "."}, {"killerName", killer}});
        return;
    }
    if (call.sent["style"].truthy())
        payForWait(call);
    else if (waitLeft(call) > 0)
        throw Refusal{"Your heroes need a rest first."};

    const int strikes = kept["atkCount"].toInt();
    const Value foe = Value::object({{"place", 1}, {"card_id", teskar}, {"level", teskarsLevel}});
    const Fight outcome = fight(call.world, currentTeam(call.player), {{foe}}, strikes);
    const int dealt = outcome.record["init"]["foe"][0]["hp"].toInt() - outcome.record["left"]["foe"]["1"].toInt();
    const int damage = std::min(before, static_cast<int>(dealt * (1 + kept["buff"].toNumber())));
    const int silver = damage / damageForASilver;
    kept.set("value", kept["value"].toInt() + damage);
    kept.set("coin", kept["coin"].toInt() + silver);
    kept.set("atkCount", strikes + 1);
    kept.set("cd_time", timeNow() + waitAfterAStrike);
    call.player.give("gold", silver);

    call.reply = outcome.record;
    call.reply.set("bg", "map19");
    call.reply.set("award", Value::object({{"gold", silver}}));
    if (damage == before) {
        kept.set("killerName", call.player.user()["name"]);
        call.player.give("gold", killAward);
        call.reply.set("killer", true);
        call.reply.set("getKillAward", Value::object({{"gold", killAward}}));
    }
    call.reply.set("cd", waitLeft(call));
    tellOwn(call, call.reply);
}

void sellPower(Call& call)
{
    const double power = boss(call)["buff"].toNumber();
    if (power >= 1)
        throw Refusal{"You have all the power there is."};
    call.player.pay("gem", call.world.setting("worldboss_buff_cost").toInt());
    boss(call).set("buff", power + stepOfPower);
    call.reply.set("addBuff", Value::object({{"buff", power + stepOfPower}}));
}

const Renewal nextBoss(Renewal::Day, [](Call& call) { call.player.state.remove("boss"); });

const Commands commands{
    {"wboss/getStartTimer", [](Call& call) { call.reply.set("time", secondsUntil(call)); }},
    {"wboss/getEnterInfo",
        [](Call& call) {
            call.reply = Value::object({{"time", secondsUntil(call)}, {"isLive", secondsUntil(call) == 0}});
        }},
    {"wboss/init", tellFight},
    {"wboss/update", tellFight},
    {"wboss/atkBoss", strike},
    {"wboss/addBuff", sellPower},
};

}
