#include "lineup/LineupRoom.h"

#include "core/SignOut.h"
#include "hub/EntryPoints.h"
#include "lineup/MyTeamPanel.h"
#include "lineup/PvpForm.h"
#include "lineup/ReinforcementChoosePanel.h"
#include "lineup/ReinforcementPanel.h"
#include "lineup/TeamPanel.h"

namespace {

void registerTeams()
{
    registerEntryPoint({.name = "addTeamPanel", .open = [](const Value&) { return make<TeamPanel>(); }});
    registerEntryPoint(
        {.name = "addReinforcementPanel", .open = [](const Value&) { return make<ReinforcementPanel>(); }});
    // The value is the place: its `pos` and `type`.
    registerEntryPoint({.name = "addReinforcementChoosePanel",
        .open = [](const Value& place) { return make<ReinforcementChoosePanel>(place); }});
    registerEntryPoint({.name = "addMyTeamPanel", .open = [](const Value&) { return make<MyTeamPanel>(); }});
    atSignOut([] { MyTeamPanel::curFormTeam = 1; });
}

}

void registerLineupRoom()
{
    atSignOut(PvpForm::clear);
    registerTeams();
}
