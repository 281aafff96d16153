#include "Rivals.h"

#include "Teams.h"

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

Value rivalByNumber(const World& world, const Value& number)
{
    for (const Value& row : rivals(world))
        for (const Value& server : world.table("servers").items())
            if (server["path"].same(row["server"]) && row["id"].toInt() + server["showId"].toInt() == number.toInt())
                return row;
    return {};
}

LineUp rivalTeam(const World& world, const Value& id, int team)
{
    LineUp lineUp{rival(world, id)["detail_cards"][team - 1].items()};
    for (Value& hero : lineUp.fighters) // without an id he would fight in his first form
        hero.set("id", 10 * id.toInt() + hero["place"].toInt());
    return lineUp;
}

Value competitor(const World& world, const Value& id)
{
    Value row = rival(world, id);
    if (!row.isNull())
        row.set("detail_cards", row["detail_cards"][0]);
    return row;
}

Value competitor(const World& world, const Player& player)
{
    Value team = Value::list();
    for (Value hero : currentTeam(player).fighters) {
        const Value look = hero["role_curSkin"], forms = world.row("card", hero["card_id"])["evoCardskin"];
        hero.set("curSkin", look.truthy() ? look : forms[hero["evo_level"].toInt()]);
        team.push(hero);
    }
    const Value user = player.user();
    return Value::object({{"id", user["id"]}, {"role_id", user["id"]}, {"name", user["name"]}, {"level", user["level"]},
        {"server", "s1"}, {"displayCard", team[0]}, {"detail_cards", team}, {"fname", player.state["family"]["name"]}});
}
