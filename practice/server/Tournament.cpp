// The tournament between the servers: first everybody signs up, later the best eight fight for the title, while the
// others guess who will win it.

#include "Clock.h"
#include "Command.h"
#include "Rivals.h"

namespace {

enum Phase { SignUp = 1, Finals };

constexpr double phaseTime = 3600; // seconds from the first visit on
constexpr int finalists = 8, championsPlace = 5;
constexpr int guessesOfAll[finalists] = {8, 12, 5, 15, 10, 30, 14, 6}; // percent, by place

// What the player's file says of it: its `phase`, `registered`, his `guess`, and his fights as `reports`.
Value tournamentOf(Call& call)
{
    Value tournament = call.player.state["tournament"];
    if (tournament.isNull()) {
        tournament = Value::object({{"phase", SignUp}});
        call.player.state.set("tournament", tournament);
    }
    if (tournament["until"].isNull())
        tournament.set("until", timeNow() + phaseTime);
    return tournament;
}

double timeLeft(Call& call)
{
    return std::max(0.0, tournamentOf(call)["until"].toNumber() - timeNow());
}

Value contestant(const World& world, const Value& id)
{
    Value row = competitor(world, id);
    row.set("role_server", row["server"]);
    return row;
}

// The strongest eight rivals, the best of them on the champion's place.
Value finalistAt(const World& world, int place)
{
    const std::vector<Value> all = rivals(world);
    const int strength = (place + finalists - championsPlace) % finalists;
    return contestant(world, all[all.size() - 1 - strength]["id"]);
}

void enter(Call& call)
{
    const Value tournament = tournamentOf(call);
    Value champions = Value::object({{"lastChampion", contestant(call.world, rivals(call.world).front()["id"])}});
    call.reply.set("phase", tournament["phase"]);
    call.reply.set("remainingTime", timeLeft(call));
    if (tournament["phase"].same(SignUp)) {
        call.reply.set("registeredInfo", tournament["registered"].truthy());
    } else {
        Value eight = Value::object();
        for (int place = 0; place < finalists; ++place)
            eight.set(std::to_string(place), finalistAt(call.world, place));
        call.reply.set("eightPlayers", eight);
        if (timeLeft(call) == 0)
            champions.set("newChampion", eight[championsPlace]);
    }
    call.reply.set("champions", champions);
}

void signUp(Call& call)
{
    tournamentOf(call).set("registered", true);
    call.reply.set("registeredInfo", true);
}

// --- Everybody guesses once.

void tellGuess(Call& call)
{
    const Value guessed = contestant(call.world, tournamentOf(call)["guess"]);
    call.reply.set("role_server", guessed["role_server"]);
    call.reply.set("role_name", guessed["name"]);
}

void tellOdds(Call& call)
{
    if (!tournamentOf(call)["guess"].isNull()) {
        call.reply.set("canGuess", false);
        tellGuess(call);
        return;
    }
    call.reply = Value::object(
        {{"canGuess", true}, {"role_id", call.sent["role_id"]}, {"role_server", call.sent["role_server"]}});
    for (int place = 0; place < finalists; ++place)
        if (finalistAt(call.world, place)["role_id"].same(call.sent["role_id"]))
            call.reply.set("perc", guessesOfAll[place]);
}

void guess(Call& call)
{
    Value tournament = tournamentOf(call);
    const bool isFirst = tournament["guess"].isNull();
    if (isFirst) {
        const Value stake = call.world.row("guess", call.sent["guess_id"]);
        call.player.pay(stake["moneyType"], stake["cost"].toInt());
        tournament.set("guess", call.sent["role_id"]);
    }
    call.reply.set("guessed", isFirst ? "success" : "fail");
    call.reply.set("remaining_time", timeLeft(call));
    tellGuess(call);
}

void tellReports(Call& call)
{
    Value reports = Value::list();
    for (const Value& fight : tournamentOf(call)["reports"].items()) {
        const Value foe = contestant(call.world, fight["rival"]);
        reports.push(Value::object({{"server", foe["role_server"]}, {"name", foe["name"]},
            {"result", Value::object({{"type", fight["type"]}, {"result", fight["result"]}})}}));
    }
    call.reply.set("report", reports);
}

const Commands commands{
    {"across/enterAcross", enter},
    {"across/registration", signUp},
    {"across/getGuessData", tellOdds},
    {"across/guess", guess},
    {"across/getReport", tellReports},
};

}
