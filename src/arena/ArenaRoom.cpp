#include "arena/ArenaRoom.h"

#include "arena/ArenaController.h"
#include "arena/ArenaPanel.h"
#include "arena/HonorShopPanel.h"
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
    registerEntryPoint(
        {.name = "addArenaPanel", .bar = "pvp", .open = [](const Value&) { return make<ArenaPanel>(); }});
    registerEntryPoint({.name = "addHonorShopPanel", .open = [](const Value&) { return make<HonorShopPanel>(); }});
    atSignOut(ArenaController::clear);
}

}

void registerArenaRoom()
{
    registerArena();
}
