// The arena: fights for a better place on the ladder, the daily award for it, and the honour shop.

#include "Clock.h"
#include "Game.h"
#include "Ladder.h"
#include "Lists.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"
#include "engine/data/Json.h"

#include <algorithm>

namespace {

constexpr double waitAfterAFight = 600; // seconds
constexpr int priceOfTheWait = 10; // gems
constexpr int pointsOfVictory = 30, pointsOfDefeat = 10;

Ladder ladderOf(Call& call)
{
    return {call, "arena_ladder"};
}

// The sum that the arena announces for a place, counted from 1.
Value awardOf(const Call& call, int place)
{
    const std::vector<Value> rows = parseJson(call.world.setting("arena_awards").text()).value_or(Value()).items();
    std::size_t next = 1;
    while (next < rows.size() && rows[next][0].toInt() <= place)
        ++next;
    const auto worth = [&](int column) {
        const Value& row = rows[next - 1];
        const int sum = row[column].toInt() - (place - row[0].toInt()) * row[column + 1].toInt();
        return next < rows.size() ? std::max(sum, rows[next][column].toInt()) : sum;
    };
    return Value::object({{"gold", worth(3)}, {"honor", worth(1)}});
}

// What the player's file says of him: `battle_times`, `cd_time`, the `award` that waits, his `foes` (rivals who have
// beaten him), and the last fights as `reports`.
Value arena(Call& call)
{
    return call.player.kept("arena");
}

// The award is for whoever has been there.
const Renewal day(Renewal::Day, [](Call& call) {
    if (!call.player.state.has("arena"))
        return;
    arena(call).remove("battle_times");
    arena(call).set("award", awardOf(call, static_cast<int>(ladderOf(call).ownRank()) + 1));
});

Value rowOf(Call& call, const Value& id)
{
    Value row = competitor(call.world, id);
    if (row.isNull())
        return competitor(call.world, call.player);
    row.set("isfoe", contains(arena(call)["foes"], id));
    return row;
}

void tellRecord(Call& call)
{
    const Value kept = arena(call);
    call.reply.set("arena",
        Value::object({{"rank", ladderOf(call).ownRank()}, {"battle_times", kept["battle_times"].toInt()},
            {"cd_time", kept["cd_time"].toNumber()}, {"awards_time", beginningOf(today() + 1)},
            {"award", !kept["award"].empty()}}));
}

void tellLadder(Call& call)
{
    const Ladder ladder = ladderOf(call);
    Value rows = Value::list();
    for (std::size_t rank = 0; rank < ladder.size(); ++rank) {
        Value row = rowOf(call, ladder.at(rank));
        row.set("rank", rank);
        rows.push(row);
    }
    call.reply.set("ranklist", rows);
    tellRecord(call);
}

// --- Fights

Fight fightAgainst(Call& call, const Value& id)
{
    constexpr int arenaFight = 2;
    Fight outcome = fightRival(call.world, call.player, id);
    outcome.record.set("fightID", arenaFight);
    return outcome;
}

void keepReport(Call& call, const Value& id, bool isWon)
{
    const Value report = Value::object({{"time", timeNow()}, {"rival", id}, {"isWon", isWon}});
    arena(call).set("reports", withNews(arena(call)["reports"], report));
}

void noteFoe(Call& call, const Value& id, bool isFoe)
{
    Value foes = without(arena(call)["foes"], id);
    if (isFoe)
        foes.push(id);
    arena(call).set("foes", foes);
}

void battle(Call& call)
{
    Value kept = arena(call);
    const Value id = call.sent["def_role_id"];
    if (kept["cd_time"].toNumber() > timeNow())
        throw Refusal{"Your heroes need a rest first."};
    if (rival(call.world, id).isNull())
        throw Refusal{"Nobody stands there."};
    const Fight outcome = fightAgainst(call, id);
    kept.set("battle_times", kept["battle_times"].toInt() + 1);
    kept.set("cd_time", timeNow() + waitAfterAFight);
    call.player.give("point", outcome.isWon ? pointsOfVictory : pointsOfDefeat);
    noteFoe(call, id, !outcome.isWon);
    keepReport(call, id, outcome.isWon);
    if (outcome.isWon) {
        ladderOf(call).climb(id);
        call.player.note("arena_win");
    }
    call.player.state["counts"].set("arena_rank", ladderOf(call).ownRank() + 1);
    call.reply = outcome.record;
    call.reply.set("fight_result", outcome.isWon ? 1 : 2);
    tellLadder(call);
}

void skipWait(Call& call)
{
    call.player.pay("gem", priceOfTheWait);
    arena(call).set("cd_time", 0);
    tellRecord(call);
}

void tellReports(Call& call)
{
    Value reports = Value::list();
    for (const Value& report : arena(call)["reports"].items()) {
        const bool isWon = report["isWon"].truthy();
        const std::string name = rival(call.world, report["rival"])["name"].text();
        reports.push(toJson(Value::object({{"info", (isWon ? "You beat " : "You lost to ") + name},
            {"result", isWon ? 1 : 0}, {"time", report["time"]}})));
    }
    call.reply.set("report", reports);
}

void showAgain(Call& call)
{
    for (const Value& report : arena(call)["reports"].items())
        if (report["time"].same(call.sent["time"])) {
            call.reply = fightAgainst(call, report["rival"]).record;
            return;
        }
    throw Refusal{"Nobody remembers this fight."};
}

// --- What a place is worth

void payAward(Call& call)
{
    const Value award = arena(call)["award"];
    if (award.empty())
        throw Refusal{"Your award is still to come."};
    for (const auto& [thing, count] : award.entries())
        call.player.give(thing, count.toInt());
    arena(call).remove("award");
    call.reply.set("award", award);
}

void buy(Call& call)
{
    const Value offer = call.world.row("gloryShop", call.sent["id"]);
    call.player.pay("honor", offer["cost"].toInt());
    call.reply.set("bag_change", call.player.deliver(call.world, offer["toId"], 1));
}

const Commands commands{
    {"arena/getlist", tellLadder},
    {"arena/battle", battle},
    {"arena/refreshcd", skipWait},
    {"arena/awards", payAward},
    {"arena/getEquip", buy},
    {"arena/getfightReport", tellReports},
    {"arena/getReportArena", showAgain},
};

}
