#include "growth/GrowthRoom.h"

#include "core/SignOut.h"
#include "growth/NinjaNewSoulPanel.h"
#include "growth/ResolveHeroChoosePanel.h"
#include "growth/ResolveNewNinjaPanel.h"
#include "growth/ResolveSyntheticPanel.h"
#include "growth/SoulChoosePanel.h"
#include "hub/EntryPoints.h"

namespace {

void registerSouls()
{
    registerEntryPoint(
        {.name = "ninjaNewSoul", .open = [](const Value& hero) { return make<NinjaNewSoulPanel>(heroOr(hero)); }});
    registerEntryPoint(
        {.name = "addResolveHeroChoosePanel", .open = [](const Value&) { return make<ResolveHeroChoosePanel>(); }});
    registerEntryPoint({.name = "addSoulChoose", .open = [](const Value& place) {
                            NinjaNewSoulPanel::curHeroId = heroOr(NinjaNewSoulPanel::curHeroId);
                            return make<SoulChoosePanel>(place.toInt());
                        }});
    registerEntryPoint(
        {.name = "resolveSynthetic", .open = [](const Value&) { return make<ResolveSyntheticPanel>(); }});
    registerEntryPoint({.name = "addResSyntheticChoose",
        .open = [](const Value& place) { return make<ResSyntheticChoosePanel>(place.toInt()); }});
    registerEntryPoint(
        {.name = "addResolveNewNinjaPanel", .open = [](const Value&) { return make<ResolveNewNinjaPanel>(); }});
    atSignOut([] {
        NinjaNewSoulPanel::curHeroId.clear();
        ResolveSyntheticPanel::SouArr = {};
    });
}

}

void registerGrowthRoom()
{
    registerSouls();
}
