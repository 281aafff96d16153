#include "lineup/LineupRoom.h"

#include "core/Formations.h"
#include "core/NewDay.h"
#include "core/SignOut.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"
#include "lineup/FootPropertyPanel.h"
#include "lineup/FormPropertyPanel.h"
#include "lineup/MyFormPanel.h"
#include "lineup/MyTeamPanel.h"
#include "lineup/PvpForm.h"
#include "lineup/PvpFormController.h"
#include "lineup/PvpFormPanel.h"
#include "lineup/PvpFormShopPanel.h"
#include "lineup/RefinePanel.h"
#include "lineup/ReinforcementChoosePanel.h"
#include "lineup/ReinforcementPanel.h"
#include "lineup/TeamPanel.h"

#include <algorithm>

namespace {

Ref<BasePanel> refreshPvpForm(const Value&)
{
    GameMain::instance()->enterArenaMode("pvpForm", [] {
        const auto request = make<PvpFormController>();
        request->getListForm();
        return request;
    });
    return nullptr;
}

template <class Panel>
void registerRankedScreen(const std::string& name)
{
    registerEntryPoint({.name = name,
        .open = askFirst([name] { make<PvpFormController>()->getListForm(name); },
            [](const Value&) { return make<Panel>(); }, [] { return !PvpForm::roleLineup.empty(); })});
}

void registerRankedMode()
{
    registerEntryPoint({.name = "refreshPvpForm", .gate = "pvp_openLevel", .open = refreshPvpForm});
    registerRankedScreen<PvpFormPanel>("addPvpFormPanel");
    registerRankedScreen<PvpFormShopPanel>("addPvpFormShopPanel");
    registerRankedScreen<MyTeamPanel>("addMyTeamPanel");
    atSignOut([] {
        PvpForm::clear();
        MyTeamPanel::curFormTeam = 1;
    });
    atNewDay([] {
        for (const char* count : {"battle_times", "cd_times"})
            PvpForm::roleLineup.remove(count);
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

// The value of the screens of one place is the id of its position. Without one they show the first place of
// the current formation.
template <class Panel>
Ref<BasePanel> openPlace(const Value& position)
{
    constexpr int idsOfAFormation = 100000;
    const int id = position.isNull() ? positionId(FormationScreen::curForm, 0) : position.toInt();
    const Formation form{std::clamp(id / idsOfAFormation - 1, 0, Formation::All - 1)};
    return make<Panel>(form, std::clamp(id % idsOfAFormation - 1, 0, Formation::Places - 1));
}

void registerFormations()
{
    registerEntryPoint({.name = "addMyFormPanel", .open = [](const Value&) { return make<MyFormPanel>(); }});
    registerEntryPoint(
        {.name = "addFormPropertyPanel", .open = [](const Value&) { return make<FormPropertyPanel>(); }});
    registerEntryPoint({.name = "addFootPropertyPanel", .open = openPlace<FootPropertyPanel>});
    registerEntryPoint({.name = "addRefinePanel", .open = openPlace<RefinePanel>});
    atSignOut([] { FormationScreen::curForm = 0; });
}

}

void registerLineupRoom()
{
    registerTeams();
    registerRankedMode();
    registerFormations();
}
