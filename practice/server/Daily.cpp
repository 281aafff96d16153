// What a player does day by day: achievements, the quiz, the sign-in, the free meal, and the cards for days
// in a row.

#include "Game.h"
#include "Renewal.h"
#include "Tasks.h"

namespace {

constexpr int energyOfMeal = 50;
constexpr int daysOfCycle = 3;

// --- Achievements

void tellRecords(Call& call)
{
    call.reply.set("role_task_record_model", taskRecords(call.world, call.player));
    for (const auto& [key, days] : call.player.state.entries())
        if (key.starts_with("monthcardcount_"))
            call.reply.set(key, days);
}

void payCard(Call& call, const Value& task)
{
    const std::string days = daysOfCard(task);
    call.player.state.set(days, call.player.state[days].toInt() - 1);
    call.player.kept("paid_cards").set(task.text(), 1);
}

void payTask(Call& call)
{
    const Value id = call.sent["task_id"], task = call.world.row("task", id);
    if (!contains(reachedTasks(call.world, call.player), id))
        throw Refusal{"You have not reached this yet."};

    Value items = Value::list(), pieces = Value::list();
    for (const Value& awards : task["awardItem"].items())
        call.player.deliver(call.world, awards, items, pieces);
    const Value finished = call.player.state["role_task_list"]["finish_task"];
    task["action"].same("month_card") ? payCard(call, id) : Value(finished).push(id.toInt());
    call.reply = Value::object(
        {{"bag_change", items}, {"equip_change", Value::list({pieces})}, {"task_id", id}, {"finish_task", finished}});
}

// --- The quiz

// `answer`, the ids of today's questions; the chances in `count`, and when the `next` one comes.
Value quiz(Call& call)
{
    Value kept = call.player.kept("quiz");
    const Value set = call.world.parsedSetting("answer_set");
    if (kept.empty()) {
        kept.set("answer", Value::list());
        kept.set("count", set[1]);
        kept.set("next", 0);
    }
    while (kept["count"].toInt() < set[1].toInt() && kept["next"].toNumber() <= timeNow()) {
        kept.set("count", kept["count"].toInt() + 1);
        kept.set("next", kept["next"].toNumber() + set[0].toInt());
    }
    return kept;
}

void tellQuiz(Call& call)
{
    const Value kept = quiz(call);
    const bool isFull = kept["count"].same(call.world.parsedSetting("answer_set")[1]);
    call.reply.set("answer", kept["answer"]);
    call.reply.set("answerCD", isFull ? 0 : static_cast<int>(kept["next"].toNumber() - timeNow()));
    call.reply.set("answerInfo", Value::object({{"count", kept["count"]}}));
}

void answer(Call& call)
{
    Value kept = quiz(call);
    const Value question = call.world.row("question", call.sent["qid"]);
    if (contains(kept["answer"], question["id"]))
        throw Refusal{"You have answered this already."};
    if (kept["count"].toInt() <= 0)
        throw Refusal{"No chances left."};

    const Value set = call.world.parsedSetting("answer_set");
    if (kept["count"].same(set[1]))
        kept.set("next", timeNow() + set[0].toInt());
    kept.set("count", kept["count"].toInt() - 1);
    kept["answer"].push(question["id"]);
    const Value award = question["award"][call.sent["aid"].toInt()];
    const int factor = award["id"].same("gold") ? call.player.user()["level"].toInt() : 1;
    call.player.give(award["id"], award["num"].toInt() * factor);
    tellQuiz(call);
}

// --- The sign-in

bool canSign(const Player& player)
{
    return !player.state["has_signed"].truthy();
}

void tellSignIn(Call& call)
{
    call.reply.set("sign_login_num", call.player.state["sign_days"].toInt());
    call.reply.set("sign_login", !canSign(call.player));
}

// An award as these commands tell of it: the record under its place, and beside it what came.
Value deliverOne(Call& call, const Value& thing, int count)
{
    const bool isJewel = kindOf(thing) == Kind::Jewel;
    const Value record
        = isJewel ? call.player.addJewel(call.world, thing) : call.player.deliver(call.world, thing, count)[0];
    return Value::object({{"0", record}, {"changeCount", count}});
}

// The last day brings what the screen promises, the others a jewel.
void sign(Call& call)
{
    constexpr int smallJewel = 800101;

    if (!canSign(call.player))
        throw Refusal{"You have signed today."};
    const int days = call.player.state["sign_days"].toInt() % daysOfCycle + 1;
    call.player.state.set("has_signed", 1);
    call.player.state.set("sign_days", days);
    const Value award = days == daysOfCycle ? call.world.setting("everydayLoginAward") : Value(smallJewel);
    call.reply.set("bag_change", deliverOne(call, award, 1));
    tellSignIn(call);
}

// --- The meal

bool hasMeal(const Player& player)
{
    return !player.state["has_eaten"].truthy();
}

void eat(Call& call)
{
    if (!hasMeal(call.player))
        throw Refusal{"The pot is empty."};
    call.player.state.set("has_eaten", 1);
    call.player.give("mp", energyOfMeal);
}

// --- Cards for days in a row

void dealCards(Call& call)
{
    constexpr int cardsOnBoard = 9;

    Value state = call.player.state;
    const bool wasHereYesterday = state["day"].toInt() == today() - 1;
    const int days = wasHereYesterday ? std::max(1, state["days_in_row"].toInt()) + 1 : 1;
    state.set("days_in_row", days);
    state.set("ContinuCount", std::min(days, cardsOnBoard));
}

void turnCard(Call& call)
{
    constexpr int silver = 999999, points = 999998;

    const int left = call.player.state["ContinuCount"].toInt(), index = call.sent["index"].toInt();
    if (left <= 0)
        throw Refusal{"No cards left."};
    call.player.state.set("ContinuCount", left - 1);
    const Value awards = call.world.parsedSetting("continueLoginAward"), award = awards[(index * 3 + left) % 10];
    const int thing = award[0].toInt(), count = award[1].toInt();
    Value change = Value::object({{"id", thing}, {"changeCount", count}});
    if (thing == silver || thing == points)
        call.player.give(thing == silver ? "gold" : "point", count);
    else
        change = deliverOne(call, thing, count);
    change.set("index", index);
    call.reply.set("bag_change", change);
}

const Renewal day(Renewal::Day, [](Call& call) {
    for (const char* done : {"paid_cards", "quiz", "has_signed", "has_eaten"})
        call.player.state.remove(done);
    dealCards(call);
});

const Commands commands{
    {"task/updateRecordList", tellRecords},
    {"task/finish", payTask},
    {"event/initQuestion", tellQuiz},
    {"event/question", answer},
    {"noodle/initCLogin", tellSignIn},
    {"noodle/getCLoginAward", sign},
    {"noodle/getNoodleInfo", [](Call& call) { call.reply.set("noodle", hasMeal(call.player)); }},
    {"noodle/getNoodle", eat},
    {"noodle/continueLogin", turnCard},
};

}

void tellDay(const Player& player)
{
    Value counters = player.state["gameUserObject"];
    counters.set("daySgin", canSign(player));
    counters.set("noodle", hasMeal(player));
}
