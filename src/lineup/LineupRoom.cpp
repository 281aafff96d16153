#include "lineup/LineupRoom.h"

#include "core/SignOut.h"
#include "core/Stage.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"
#include "lineup/MyTeamPanel.h"
#include "lineup/PvpForm.h"
#include "lineup/PvpFormController.h"
#include "lineup/ReinforcementChoosePanel.h"
#include "lineup/ReinforcementPanel.h"
#include "lineup/TeamPanel.h"

namespace {

constexpr const char* RankedBar = "pvpForm";

// The mode's first screen opens when the server has told of it.
Ref<BasePanel> refreshPvpForm(const Value&)
{
    GameMain::instance()->closeArenaButtons();
    if (stage().curButton == RankedBar)
        return nullptr;
    const auto request = make<PvpFormController>();
    request->failed = [before = std::exchange(stage().curButton, RankedBar)] { stage().curButton = before; };
    request->getListForm();
    return nullptr;
}

void registerRankedMode()
{
    registerEntryPoint({.name = "refreshPvpForm", .gate = "pvp_openLevel", .open = refreshPvpForm});
    registerEntryPoint({.name = "addMyTeamPanel", .open = [](const Value&) { return make<MyTeamPanel>(); }});
    atSignOut([] {
        PvpForm::clear();
        MyTeamPanel::curFormTeam = 1;
    });
}

void registerTeams()
{
    registerEntryPoint({.name = "addTeamPanel", .open = [](const Value&) { return make<TeamPanel>(); }});
    registerEntryPoint(
        {.name = "addReinforcementPanel", .open = [](const Value&) { return make<ReinforcementPanel>(); }});
    // The value is the place: its `pos` and `type`.
    registerEntryPoint({.name = "addReinforcementChoosePanel",
        .open = [](const Value& place) { return make<ReinforcementChoosePanel>(place); }});
}

}

void registerLineupRoom()
{
    registerTeams();
    registerRankedMode();
}
