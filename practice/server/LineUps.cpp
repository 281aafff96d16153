// Who supports the teams, and the three teams of the ranked mode.

#include "LineUps.h"

#include "Command.h"

namespace {

void removeSupport(const Player& player, const Value& pos)
{
    Value left = Value::list();
    for (const Value& support : player.state["reinforcement"].items())
        if (!support["id"].same(pos))
            left.push(support);
    Value(player.state).set("reinforcement", left);
}

void setSupport(Call& call)
{
    const Value pos = call.sent["pos"], type = call.sent["type"], card = call.sent["roleCard_id"];
    removeSupport(call.player, pos);
    call.player.state["reinforcement"].push(Value::object({{"id", pos}, {"type", type}, {"roleCard_id", card}}));
    call.reply = Value::object({{"result", true}, {"pos", pos}, {"type", type}, {"roleCard_id", card}});
}

void dismissSupport(Call& call)
{
    removeSupport(call.player, call.sent["pos"]);
    call.reply = Value::object({{"result", true}, {"pos", call.sent["pos"]}});
}

// `ranked_teams` holds places and cards as the client sends them: team -> [[place, card], ...].
void keepRankedTeam(Call& call)
{
    Value teams = call.player.state["ranked_teams"];
    if (teams.isNull())
        teams = Value::object();
    teams.set(call.sent["result1"].text(), call.sent["set_List2"]);
    call.player.state.set("ranked_teams", teams);
    call.reply.set("set_List2", rankedTeams(call.player));
}

const Commands commands{
    {"reinforcement/getAllReinforcement",
        [](Call& call) { call.reply.set("reinforcement", call.player.state["reinforcement"]); }},
    {"reinforcement/changeReinforcement", setSupport},
    {"reinforcement/deleteReinforcement", dismissSupport},
    {"lineup/embattle", keepRankedTeam},
};

}

Value rankedTeams(const Player& player)
{
    Value teams = Value::object();
    for (const char* number : {"1", "2", "3"}) {
        Value team = Value::object();
        for (const Value& place : player.state["ranked_teams"][number].items())
            if (const Value card = player.find("card_list", place[1]); !card.isNull())
                team.set(place[0].text(), card);
        teams.set(number, team);
    }
    return teams;
}
