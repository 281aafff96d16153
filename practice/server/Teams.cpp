// Who fights, and where he stands.

#include "Game.h"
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
