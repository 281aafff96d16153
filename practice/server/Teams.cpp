// Who fights, and where he stands.

#include "Teams.h"

#include "Game.h"
#include "Rivals.h"
#include "engine/data/Json.h"

namespace {

void keepTeam(Call& call)
{
    Value teams = parseJson(call.player.state["result2"].text()).value_or(Value::object());
    teams.set(call.sent["result1"].text(), call.sent["set_List2"]);
    call.player.state.set("result1", call.sent["result1"]);
    call.player.state.set("result2", toJson(teams));
}

const Commands commands{
    {"card/embattle", keepTeam},
};

}

LineUp currentTeam(const Player& player)
{
    LineUp lineUp;
    const Value teams = parseJson(player.state["result2"].text()).value_or(Value());
    const Value team = teams[player.state["result1"].text()];
    const auto stand = [&](const Value& place, const Value& hero) {
        if (hero.isNull())
            return;
        Value fighter = hero.copy();
        fighter.set("place", place.toInt());
        lineUp.fighters.push_back(fighter);
    };
    for (const Value& place : team.items())
        stand(place[0], player.find("card_list", place[1]));
    if (lineUp.fighters.empty())
        stand(0, player.state["card_list"][0]);

    for (const Value& support : player.state["reinforcement"].items())
        if (support["type"].text() == "normal")
            lineUp.supports.push(Value::object({{"card", player.find("card_list", support["roleCard_id"])}}));
    if (const Value beast = player.user()["beastId"]; beast.truthy())
        lineUp.beast = Value::list({beast, player.state["role_beast"][beast].toInt()});
    return lineUp;
}

Fight fightRival(const World& world, const Player& player, const Value& rival)
{
    Fight outcome = fight(world, currentTeam(player), rivalTeam(world, rival), rival.toUnsigned());
    outcome.record.set("bg", "map16");
    return outcome;
}
