// The tournament between the servers: first everybody signs up, later the best eight fight for the title, while the
// others guess who will win it.

#include "Clock.h"
#include "Command.h"
#include "Mail.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"

namespace {

enum Phase { SignUp = 1, Finals };

constexpr double phaseTime = 3600; // seconds; the first one begins with the first visit of the week
constexpr int finalists = 8, championsPlace = 5;
constexpr int guessesOfAll[finalists] = {8, 12, 5, 15, 10, 30, 14, 6}; // percent, by place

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

// Whoever has signed up fights until he loses. The champion waits for him in the end.
Value fightsOf(Call& call)
{
    Value fights = Value::list();
    for (const int place : {championsPlace - 1, championsPlace - 2, championsPlace}) {
        const Value foe = finalistAt(call.world, place)["id"];
        const bool isWon = fightRival(call.world, call.player, foe).isWon;
        fights.push(Value::object({{"type", "kickout"}, {"result", isWon ? 1 : 2}, {"rival", foe}}));
        if (!isWon)
            break;
    }
    return fights;
}

// What the player's file says of it: its `phase` and `until` when that lasts, `registered`, his `guess` with the
// `stake`, and his fights as `reports`.
Value tournamentOf(Call& call)
{
    Value tournament = call.player.kept("tournament");
    const auto begin = [&](Phase phase) {
        tournament.set("phase", phase);
        tournament.set("until", timeNow() + phaseTime);
    };
    if (tournament["until"].isNull()) {
        begin(tournament["phase"].same(Finals) ? Finals : SignUp);
    } else if (tournament["phase"].same(SignUp) && timeNow() >= tournament["until"].toNumber()) {
        begin(Finals);
        if (tournament["registered"].truthy())
            tournament.set("reports", fightsOf(call));
    }
    return tournament;
}

// The next one. Who has guessed the last champion finds twice his stake in the mail.
const Renewal next(Renewal::Week, [](Call& call) {
    const Value last = call.player.kept("tournament"), champion = finalistAt(call.world, championsPlace);
    if (last.has("stake") && last["guess"].same(champion["role_id"]))
        post(call,
            Value::object({{"name", "The Lantern Office"}, {"title", "You knew it"},
                {"info", champion["name"].text() + " is the champion, as you said. Here is twice your stake."},
                {"form", "The Lantern Office"}, {"id", "office"},
                {"award", Value::object({{last["stake"]["moneyType"].text(), 2 * last["stake"]["cost"].toInt()}})}}));
    call.player.state.remove("tournament");
});

double timeLeft(Call& call)
{
    return std::max(0.0, tournamentOf(call)["until"].toNumber() - timeNow());
}

void enter(Call& call)
{
    const Value tournament = tournamentOf(call);
    const Value champion = finalistAt(call.world, championsPlace); // each week, since no rival ever changes
    Value champions = Value::object({{"lastChampion", champion}});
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
            champions.set("newChampion", champion);
    }
    call.reply.set("champions", champions);
}

void signUp(Call& call)
{
    Value tournament = tournamentOf(call);
    if (!tournament["phase"].same(SignUp))
        throw Refusal{"The list is closed. The finals have begun."};
    tournament.set("registered", true);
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
        tournament.set("stake", stake);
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
