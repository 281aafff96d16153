// The formations of the ranked mode: what raises them, and what it costs.

#include "Game.h"

#include <algorithm>

namespace {

constexpr int IdsOfAFormation = 100000; // a position's id is its formation's and its place, from 1
constexpr int Whistle = 2080000;
constexpr int PointsOfALevel = 5;
constexpr int FailsEvery = 10;

// The formation of a position, with its row of the table and the place in it.
struct Position {
    Position(const Call& call)
        : id(call.sent["position_id"]), index(id.toInt() / IdsOfAFormation - 1),
          place(id.toInt() % IdsOfAFormation - 1), formation(call.player.state["formationlist"]["formation"][index]),
          row(call.world.table("formation")[index])
    {
        if (formation.isNull() || place < 0 || place >= 6)
            throw Refusal{"There is no such position."};
    }

    Value id;
    int index, place;
    Value formation, row;
};

void tellFormations(Call& call)
{
    for (const char* part : {"formation", "position"})
        call.reply.set(part, call.player.state["formationlist"][part]);
}

void payItem(Call& call, const Value& item, int count)
{
    call.player.pay(item, count);
    if (call.reply["bag_change"].isNull())
        call.reply.set("bag_change", Value::list());
    const int left = call.player.find("bag_list", item)["num"].toInt();
    call.reply["bag_change"].push(Value::object({{"id", item.toInt()}, {"num", left}}));
}

// A position has the level that all its attributes have reached. None gets more than one level ahead of the
// formation.
void updatePosition(Call& call)
{
    const Position position(call);
    Value points = call.player.state["formationlist"]["position"][position.id];
    const Value attribute = call.sent["position_key"];
    if (points[attribute].toInt() >= (position.formation["level"].toInt() + 1) * PointsOfALevel)
        throw Refusal{"Raise the formation first."};

    const Value prices = call.world.parsedSetting("formation_consume");
    payItem(call, Whistle, prices[0][position.index].toInt());

    const int tries = call.player.state["position_tries"].toInt() + 1;
    call.player.state.set("position_tries", tries);
    const bool isRaised = tries % FailsEvery != 0;
    if (isRaised) {
        points.set(attribute.text(), points[attribute].toInt() + 1);
        int lowest = points[attribute].toInt();
        for (const Value& reached : points.items())
            lowest = std::min(lowest, reached.toInt());
        position.formation["formation"].set(position.place, lowest / PointsOfALevel);
    }
    call.reply.set("issuccess", isRaised);
    tellFormations(call);
}

// One full material of several is enough; those that the player has in full are used up.
void updateRefine(Call& call)
{
    const Position position(call);
    Value levels = position.formation["refine_level"];
    const int next = levels[position.place].toInt() + 1;
    for (const auto& [item, count] : position.row["Refine"][next].entries())
        if (call.player.find("bag_list", item)["num"].toInt() >= count.toInt())
            payItem(call, item, count.toInt());
    if (call.reply["bag_change"].isNull())
        throw Refusal{"You have too little to pay for this."};
    levels.set(position.place, next);
    tellFormations(call);
}

// A formation rises when all its positions are a level ahead, and opens the next one.
void updateFormation(Call& call)
{
    const int index = call.sent["formation_id"].toInt() / IdsOfAFormation - 1;
    const Value formations = call.player.state["formationlist"]["formation"];
    Value formation = formations[index], following = formations[index + 1];
    const int next = formation["level"].toInt() + 1;
    for (const Value& reached : formation["formation"].items())
        if (reached.toInt() != next)
            throw Refusal{"The positions are not ready yet."};
    for (const auto& [item, count] : call.world.table("formation")[index]["addConsume"][next].entries())
        payItem(call, item, count.toInt());
    formation.set("level", next);
    if (!following.isNull())
        following.set("status", 1);
    tellFormations(call);
}

const Commands commands{
    {"lineup/updatePosition", updatePosition},
    {"lineup/updateRefine", updateRefine},
    {"lineup/updateFormation", updateFormation},
};

}
