// The ranked mode: matches for a better place, and the shop for the points that they bring.

#include "Ranked.h"

#include "Clock.h"
#include "Game.h"
#include "Ladder.h"
#include "LineUps.h"
#include "Lists.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"

#include <algorithm>

namespace {

constexpr std::size_t best = 3, opponents = 5, topRanks = 5;
constexpr int teams = 3, winsOfAMatch = 2;
constexpr double waitAfterAMatch = 600; // seconds
constexpr int pointsOfVictory = 10;

// The player begins below all others.
Ladder ladderOf(Call& call)
{
    return {call, "ladder"};
}

// `battle_times`, `cd_time`, `cd_times` and `lineup_point`, as far as he has any.
Value ranked(Call& call)
{
    if (call.player.state["ranked"].isNull())
        call.player.state.set("ranked", Value::object({{"lineup_point", 0}}));
    return call.player.state["ranked"];
}

Value rowAt(Call& call, const Ladder& ladder, std::size_t rank)
{
    Value row = rival(call.world, ladder.at(rank));
    if (row.isNull()) {
        row = competitor(call.world, call.player);
        row.set("detail_cards", rankedTeams(call.player));
    }
    row.set("rank", static_cast<int>(rank));
    return row;
}

// He fights with the team of this number, or with his main one as long as that is empty.
LineUp ownTeam(Call& call, int number)
{
    LineUp lineUp = currentTeam(call.player);
    const Value team = rankedTeams(call.player)[std::to_string(number)];
    if (team.empty())
        return lineUp;
    lineUp.fighters.clear();
    for (const auto& [place, card] : team.entries()) {
        Value fighter = card.copy();
        fighter.set("place", Value(place).toInt());
        lineUp.fighters.push_back(fighter);
    }
    return lineUp;
}

void begin(Call& call)
{
    Value record = ranked(call);
    if (record["battle_times"].toInt() >= call.world.setting("lineup_day_times").toInt())
        throw Refusal{"No fights left today."};
    if (record["cd_time"].toNumber() > timeNow())
        throw Refusal{"Your heroes need a rest first."};
    record.set("battle_times", record["battle_times"].toInt() + 1);
    call.player.state.set("match", Value::object({{"rival", call.sent["def_role_id"]}, {"won", 0}, {"lost", 0}}));
}

void end(Call& call, const Value& match, bool isWon)
{
    Value record = ranked(call);
    record.set("cd_time", timeNow() + waitAfterAMatch);
    if (isWon) {
        record.set("lineup_point", record["lineup_point"].toInt() + pointsOfVictory);
        ladderOf(call).climb(match["rival"]);
    }
    const std::string report
        = (isWon ? "You beat " : "You lost to ") + rival(call.world, match["rival"])["name"].text();
    call.player.state.set("ranked_reports", withNews(call.player.state["ranked_reports"], report));
    call.player.state.set("match", Value());
    call.reply.set("result_last", isWon ? 1 : 2);
    tellRanks(call);
}

// Team against team, until one side has won two fights.
void battle(Call& call)
{
    if (call.sent.has("def_role_id"))
        begin(call);
    Value match = call.player.state["match"];
    if (match.isNull())
        throw Refusal{"This match is over."};
    const int number = match["won"].toInt() + match["lost"].toInt() + 1;
    const Fight outcome = fight(call.world, ownTeam(call, number),
        rivalTeam(call.world, match["rival"], std::min(number, teams)), number + 10 * match["rival"].toInt());
    const char* const counted = outcome.isWon ? "won" : "lost";
    match.set(counted, match[counted].toInt() + 1);
    call.reply = outcome.record;
    call.reply.set("bg", "map16");
    call.reply.set("fight_result", outcome.isWon ? 1 : 2);
    const bool isOver = match[counted].toInt() == winsOfAMatch;
    call.reply.set("is_continue", !isOver);
    if (isOver)
        end(call, match, outcome.isWon);
}

void skipWait(Call& call)
{
    Value record = ranked(call);
    const auto prices = call.world.parsedSetting("lineup_refresh_gem").items();
    const std::size_t paid = record["cd_times"].toUnsigned();
    call.player.pay("gem", prices[std::min(paid, prices.size() - 1)].toInt());
    record.set("cd_times", static_cast<int>(paid) + 1);
    record.set("cd_time", 0);
    tellRanks(call);
}

void lookForRivals(Call& call)
{
    call.player.state.set("ranked_looks", call.player.state["ranked_looks"].toInt() + 1);
    tellRanks(call);
}

void buy(Call& call)
{
    Value record = ranked(call);
    const Value offer = call.world.row("lineupShop", call.sent["id"]);
    const int count = call.sent["num"].toInt();
    const double left = record["lineup_point"].toNumber() - offer["cost"].toNumber() * count;
    if (count <= 0 || left < 0)
        throw Refusal{"You have too few points."};
    record.set("lineup_point", left);
    call.reply.set("bag_change", call.player.deliver(call.world, offer["toId"], count));
    call.reply.set("lineup_point", left);
}

void tellReports(Call& call)
{
    const Value reports = call.player.state["ranked_reports"];
    call.reply.set("report", reports.isNull() ? Value::list({"You have not fought yet."}) : reports);
}

void tellAll(Call& call)
{
    tellRanks(call);
    call.reply.set("formationlist", call.player.state["formationlist"]);
    call.reply.set("lineuplist", Value::object({{"detail_cards", rankedTeams(call.player)}}));
}

const Renewal matches(Renewal::Day, [](Call& call) {
    for (const char* count : {"battle_times", "cd_times"})
        ranked(call).remove(count);
});

const Commands commands{
    {"lineup/getlist", tellAll},
    {"lineup/refreshRanklist", lookForRivals},
    {"lineup/battle", battle},
    {"lineup/refreshcd", skipWait},
    {"lineup/getfightReport", tellReports},
    {"lineup/lineupShop", buy},
};

}

void tellRanks(Call& call)
{
    const Ladder ladder = ladderOf(call);
    const std::size_t own = ladder.ownRank();
    std::size_t first = best;
    if (own >= best + opponents) { // others with every look
        const std::size_t choices = own - best - opponents + 1;
        first = own - opponents - call.player.state["ranked_looks"].toUnsigned() % choices;
    }
    Value rows = Value::list();
    // One of the best sees them among his rivals. His own row and the last one are left out: five again.
    const std::size_t last = first + opponents - (own < topRanks ? 1 : 0);
    for (std::size_t rank = 0; rank < std::min(ladder.size(), last); ++rank)
        if (rank < best || rank >= first)
            rows.push(rowAt(call, ladder, rank));
    call.reply.set("ranklist", rows);

    Value record = ranked(call).copy();
    record.set("rank", static_cast<int>(own));
    record.set("timestamp", timeNow());
    call.reply.set("lineup", record);
}
