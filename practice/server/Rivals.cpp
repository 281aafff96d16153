#include "Rivals.h"

namespace {

// His heroes have his own level, and have grown as far as that takes.
Value heroOf(const World& world, const Value& card, int level, int place)
{
    const std::vector<Value> highest = world.row("card", card)["heroEvoLevel"].items();
    int evolution = 0;
    while (evolution + 1 < static_cast<int>(highest.size()) && highest[evolution].toInt() < level)
        ++evolution;
    return Value::object({{"place", place}, {"card_id", card}, {"level", level}, {"evo_level", evolution},
        {"break_level", 0}, {"curSkin", 0}});
}

Value told(const World& world, const Value& row)
{
    Value teams = Value::list();
    for (const Value& cards : row["teams"].items()) {
        Value team = Value::list();
        for (const Value& card : cards.items())
            team.push(heroOf(world, card, row["level"].toInt(), static_cast<int>(team.size())));
        teams.push(team);
    }
    return Value::object({{"id", row["id"]}, {"role_id", row["id"]}, {"name", row["name"]}, {"level", row["level"]},
        {"server", row["server"]}, {"displayCard", teams[0][0].copy()}, {"detail_cards", teams},
        {"fname", row["family"]}, {"country", row["country"]}});
}

}

std::vector<Value> rivals(const World& world)
{
    std::vector<Value> all;
    for (const Value& row : world.table("rivals").items())
        all.push_back(told(world, row));
    return all;
}

Value rival(const World& world, const Value& id)
{
    const Value row = world.row("rivals", id);
    return row.empty() ? Value() : told(world, row);
}

LineUp rivalTeam(const World& world, const Value& id, int team)
{
    return {rival(world, id)["detail_cards"][team - 1].items()};
}
