// What the little dog leads to: events that pay for topping up, spending, coming back and exchanging, and the
// lucky boxes.

#include "Game.h"
#include "Rivals.h"

#include <algorithm>

namespace {

constexpr int hour = 3600, day = 24 * hour; // seconds

// Since when the player knows of it. All waits are counted from there. It comes back after some days, and then
// nothing is left of what he has done.
double begunAt(Call& call, const char* event, int days, const char* deeds)
{
    Value begun = call.player.kept("events_begun");
    if (begun[event].isNull() || timeNow() >= begun[event].toNumber() + days * day) {
        begun.set(event, timeNow());
        call.player.state.set(deeds, Value::object());
    }
    return begun[event].toNumber();
}

// --- Events

int progress(const Player& player, const Value& event)
{
    const std::string type = event["type"].text();
    const char* deed = type == "cost" ? "gems_spent" : "login_days";
    return type == "recharge" ? player.state["zf_total"].toInt() : player.state["counts"][deed].toInt();
}

Value told(Call& call, const Value& event)
{
    enum { Reached, UnderWay, Claimed };
    constexpr int days = 7; // then they begin anew

    const double begun = begunAt(call, "events", days, "events_claimed");
    const int target = event["type"].same("daily") ? event["day"].toInt() : event["num"].toInt();
    const bool isClaimed = call.player.kept("events_claimed")[event["id"]].truthy();
    // What an award has been paid for does not count once more when the event comes back.
    const int paidFor = isClaimed ? 0 : call.player.kept("events_paid")[event["id"]].toInt();
    const int done = event["type"].same("change") ? 0 : progress(call.player, event) - paidFor;
    Value row = event.copy();
    row.set("money", std::min(done, target));
    row.set("overTime", begun + days * day);
    row.set("hasGet", isClaimed ? Claimed : target > 0 && done >= target ? Reached : UnderWay);
    return row;
}

void tellEvents(Call& call)
{
    Value kinds = Value::list(), events = Value::object();
    for (const char* kind : {"recharge", "cost", "daily", "change"})
        kinds.push(Value::object({{"type", kind}, {"icon", kind}, {"title", std::string("dog_tab_") + kind}}));
    for (const Value& event : call.world.table("event").items())
        events.set(event["id"].text(), told(call, event));
    call.reply = Value::object({{"btn", kinds}, {"configs", events}});
}

// What an exchange costs comes back with what is left of it: the client takes off nothing.
void pay(Call& call, const Value& price, Value records)
{
    for (const auto& [item, count] : price.entries())
        if (call.player.find("bag_list", item)["num"].toInt() < count.toInt())
            throw Refusal{"You have too little to exchange."};
    for (const auto& [item, count] : price.entries()) {
        call.player.pay(item, count.toInt());
        records.push(call.player.stackOf(item));
    }
}

void claim(Call& call)
{
    const Value event = call.world.row("event", call.sent["id"]);
    const bool isExchange = event["type"].same("change");
    if (event.empty() || (!isExchange && !told(call, event)["hasGet"].same(0)))
        throw Refusal{"There is nothing to claim yet."};
    Value items = Value::list(), pieces = Value::list();
    pay(call, event["moneyType"], items);
    call.player.deliver(call.world, event["award"], items, pieces);
    if (!isExchange) {
        call.player.kept("events_claimed").set(event["id"].text(), 1);
        call.player.kept("events_paid").set(event["id"].text(), progress(call.player, event));
    }
    call.reply = Value::object({{"card_model", Value::list()}, {"item_awards", items}, {"equipment_awards", pieces},
        {"type", event["type"]}, {"list", told(call, event)}});
}

// --- Lucky boxes: two hours of them, with a free one ten minutes after the last, and a few keys for more.

constexpr int keysOfEvent = 3;
constexpr int boxEvent = 2 * hour, freeBoxes = 10, freeBoxAfter = 600, pointsOfBox = 10;
constexpr int heroOfTheEvent = 40036, luckyBox = 2043001;

double endOfBoxes(Call& call)
{
    return begunAt(call, "boxes", 1, "lucky_boxes") + boxEvent;
}

bool areBoxesGone(Call& call)
{
    return timeNow() >= endOfBoxes(call);
}

// After the last free one there is none until the event ends.
double nextFreeBox(Call& call)
{
    const Value boxes = call.player.kept("lucky_boxes");
    return boxes["free"].toInt() < freeBoxes ? boxes["next"].toNumber() : endOfBoxes(call);
}

int keysLeft(const Value& boxes)
{
    return keysOfEvent - boxes["keys_used"].toInt();
}

Value ranking(Call& call, bool isOfAllServers, int own)
{
    std::vector<std::pair<int, Value>> players = {{own, call.player.user()}};
    for (const Value& rival : rivals(call.world))
        if (isOfAllServers || rival["server"].same("s1"))
            players.emplace_back(rival["level"].toInt() * 3, rival);
    std::ranges::stable_sort(players, std::greater(), &std::pair<int, Value>::first);
    Value places = Value::object();
    for (std::size_t rank = 0; rank < players.size(); ++rank) {
        const auto& [points, player] = players[rank];
        Value row = Value::object({{"name", player["name"]}, {"incre", points}});
        if (isOfAllServers)
            row.set("server", player["server"].truthy() ? player["server"] : Value(call.session.server));
        places.set(std::to_string(rank + 1), row);
    }
    return places;
}

int ownRank(const Call& call, const Value& places)
{
    for (const auto& [rank, row] : places.entries())
        if (row["name"].same(call.player.user()["name"]))
            return Value(rank).toInt();
    return 0;
}

void tellBoxes(Call& call)
{
    const double start = begunAt(call, "boxes", 1, "lucky_boxes");
    const Value boxes = call.player.kept("lucky_boxes");
    const double next = nextFreeBox(call);
    if (areBoxesGone(call)) {
        call.reply.set("role_data", Value::list());
        return;
    }
    const int own = boxes["points"].toInt();
    const bool isFree = next <= timeNow();
    const Value here = ranking(call, false, own), everywhere = ranking(call, true, own);
    call.reply.set("role_data",
        Value::object({{"item_id", luckyBox}, {"chance", isFree}, {"needitemnumber", keysLeft(boxes)},
            {"stattime", start}, {"endtime", start + boxEvent}, {"role_service", ownRank(call, here)},
            {"role_fullservice", ownRank(call, everywhere)}, {"incre", own}, {"card", heroOfTheEvent},
            {"number", boxes["free"].toInt()}}));
    call.reply.set("today_time", Value::object({{"todaychance", isFree}, {"todaytime", next}}));
    call.reply.set("one_data", here);
    call.reply.set("server_data", everywhere);
}

void openBox(Call& call)
{
    constexpr int prizes[] = {2041001, 2042007, 2010001, 2041002};

    if (areBoxesGone(call))
        throw Refusal{"The lucky boxes are gone."};
    Value boxes = call.player.kept("lucky_boxes");
    if (nextFreeBox(call) <= timeNow()) {
        boxes.set("next", timeNow() + freeBoxAfter);
        boxes.set("free", boxes["free"].toInt() + 1);
    } else {
        if (keysLeft(boxes) <= 0)
            throw Refusal{"You have no key left."};
        boxes.set("keys_used", boxes["keys_used"].toInt() + 1);
    }
    const int opened = boxes["points"].toInt() / pointsOfBox;
    boxes.set("points", (opened + 1) * pointsOfBox);
    const int prize = prizes[opened % std::size(prizes)], count = 1 + opened % 3;
    call.player.give(prize, count);
    call.reply.set("item_awards", Value::object({{std::to_string(prize), count}}));
}

const Commands commands{
    {"event/activeBtn", tellEvents},
    {"event/activeGetaward", claim},
    {"increment/loading", tellBoxes},
    {"increment/user_item", openBox},
};

}
