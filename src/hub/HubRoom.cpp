#include "hub/HubRoom.h"

#include "core/Stage.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"
#include "hub/MainPanel.h"

void registerHubRoom()
{
    registerEntryPoint({.name = "addMainPanel", .bar = "main", .open = [](const Value&) { return make<MainPanel>(0, 488); }});
    registerEntryPoint({.name = "gotoPvp", .open = [](const Value&) {
        GameMain::instance()->gotoPvp();
        return nullptr;
    }});
}
