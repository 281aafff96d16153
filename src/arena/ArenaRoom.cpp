#include "arena/ArenaRoom.h"

#include "arena/AcrossBasePanel.h"
#include "arena/AcrossController.h"
#include "arena/AcrossMineRankPanel.h"
#include "arena/ArenaController.h"
#include "arena/ArenaPanel.h"
#include "arena/BracketsExplainPanel.h"
#include "arena/GuessChampionPanel.h"
#include "arena/HonorShopPanel.h"
#include "arena/MineController.h"
#include "arena/MineDataPanel.h"
#include "arena/MinePanel.h"
#include "arena/MineshopPanel.h"
#include "arena/WorldBossController.h"
#include "arena/WorldBossEnterPanel.h"
#include "arena/WorldBossPanel.h"
#include "arena/WorldwarController.h"
#include "arena/WorldwarMainPanel.h"
#include "arena/WorldwarPanel.h"
#include "arena/WorldworRankPanel.h"
#include "core/NewDay.h"
#include "core/SignOut.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"

namespace {

Ref<BasePanel> refreshArena(const Value&)
{
    GameMain::instance()->enterArenaMode("pvpList", [] {
        const auto request = make<ArenaController>();
        request->getList();
        return request;
    });
    return nullptr;
}

void registerArena()
{
    registerEntryPoint({.name = "refreshArena", .gate = "pvp_openLevel", .open = refreshArena});
    registerEntryPoint({.name = "addArenaPanel",
        .bar = "pvp",
        .open = askFirst([] { make<ArenaController>()->getList(); }, [](const Value&) { return make<ArenaPanel>(); },
            [] { return !ArenaController::roleData.empty(); })});
    registerEntryPoint({.name = "addHonorShopPanel", .open = [](const Value&) { return make<HonorShopPanel>(); }});
    atSignOut(ArenaController::clear);
    atNewDay([] { ArenaController::roleData.remove("battle_times"); });
}

void registerTournament()
{
    registerAction("enterAcross", [](const Value&) { make<AcrossController>()->enterAcross(); });
    // The value is how long the phase still lasts, in seconds.
    registerEntryPoint({.name = "addAcrossRegistratePanel",
        .open = [](const Value& seconds) { return make<AcrossRegistratePanel>(seconds); }});
    registerEntryPoint({.name = "addAcrossFinalsPanel",
        .open = [](const Value& seconds) { return make<AcrossFinalsPanel>(seconds); }});
    // The value is what the server has answered.
    registerEntryPoint(
        {.name = "addGuessChampionPanel", .open = [](const Value& reply) { return make<GuessChampionPanel>(reply); }});
    registerEntryPoint(
        {.name = "addAcrossReportPanel", .open = [](const Value& reply) { return make<AcrossReportPanel>(reply); }});
    atSignOut(AcrossController::clear);
}

template <class Panel>
void registerTowerScreen(const char* name)
{
    registerEntryPoint({.name = name,
        .open = askFirst([] { make<WorldwarController>()->initWorldwar(); }, [](const Value&) { return make<Panel>(); },
            [] { return !WorldwarController::lobbyData.empty(); })});
}

void registerTower()
{
    registerAction("initWorldwar", [](const Value&) { make<WorldwarController>()->initWorldwar(); });
    registerTowerScreen<WorldwarMainPanel>("addWorldwarMainPanel");
    registerTowerScreen<worldwarInitBuffPanel>("addWorldwarInitBuffPanel");
    registerTowerScreen<WorldwarPanel>("addWorldwarPanel");
    // The value holds the rows.
    registerEntryPoint(
        {.name = "addWorldwarRankPanel", .open = [](const Value& rank) { return make<WorldworRankPanel>(rank); }});
    atSignOut(WorldwarController::clear);
    atNewDay([] { WorldwarController::lobbyData = Value::object(); }); // its tries were those of yesterday
}

void registerWorldBoss()
{
    registerAction("getWorldBossInfo", [](const Value&) { make<WorldBossController>()->getBaseInfo(); });
    registerEntryPoint(
        {.name = "addWorldBossEnterPanel", .open = [](const Value& info) { return make<WorldBossEnterPanel>(info); }});
    registerEntryPoint({.name = "addWorldBossPanel", .open = [](const Value&) { return make<WorldBossPanel>(); }});
    atSignOut(WorldBossController::clear);
}

template <class Panel>
void registerField(const char* name, MineMode& mode)
{
    registerEntryPoint({.name = name,
        .open = askFirst([&mode] { make<BaseMineController>(mode)->getMineTypeData(mode.told.grade); },
            [](const Value&) { return make<Panel>(); }, [&mode] { return !mode.told.spots.empty(); })});
}

void registerMines()
{
    registerAction("getMineAward", [](const Value&) { make<MineController>()->getAward(); });
    registerAction("enterAcrossMine", [](const Value&) { make<AcrossMineController>()->enterAcrossMine(); });
    registerEntryPoint({.name = "addMinePanel", .open = [](const Value&) { return make<MinePanel>(); }});
    registerField<MineDataPanel>("addMineDataPanle", MineMode::own);
    registerEntryPoint({.name = "addAcrossMinePanel", .open = [](const Value&) { return make<AcrossMinePanel>(); }});
    registerField<AcrossMineDataPanel>("addAcrossMineDataPanle", MineMode::across);
    // These are about what the server has answered.
    registerEntryPoint({.name = "mineshop", .open = [](const Value& shop) { return make<MineshopPanel>(shop); }});
    registerEntryPoint(
        {.name = "acrossMineShop", .open = [](const Value& shop) { return make<AcrossMineShopPanel>(shop); }});
    registerEntryPoint(
        {.name = "addAcrossMineRankPanel", .open = [](const Value& info) { return make<AcrossMineRankPanel>(info); }});
    registerEntryPoint({.name = "addAcrossMineClosedPanel",
        .open = [](const Value& info) { return make<AcrossMineClosedPanel>(info); }});
    registerEntryPoint({.name = "addBracketsExplainPanel",
        .open = [](const Value& leagues) { return make<BracketsExplainPanel>(leagues); }});
    atSignOut(MineMode::clear);
}

}

void registerArenaRoom()
{
    registerArena();
    registerTournament();
    registerTower();
    registerWorldBoss();
    registerMines();
}
