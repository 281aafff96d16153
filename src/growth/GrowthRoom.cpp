#include "growth/GrowthRoom.h"

#include "core/SignOut.h"
#include "growth/ChangeSigilPanel.h"
#include "growth/LvUpSigilPanel.h"
#include "growth/NinjaNewSoulPanel.h"
#include "growth/PersonSigilPanel.h"
#include "growth/ResolveHeroChoosePanel.h"
#include "growth/ResolveNewNinjaPanel.h"
#include "growth/ResolveSyntheticPanel.h"
#include "growth/SeekSigilPanel.h"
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

void registerSigils()
{
    registerEntryPoint({.name = "addSeekSigilPanel", .open = [](const Value&) { return make<SeekSigilPanel>(); }});
    registerEntryPoint({.name = "addPersonSigilPanel", .open = [](const Value& hero) {
                            ScrollPanel::curHeroId = heroOr(hero);
                            return make<PersonSigilPanel>();
                        }});
    // The value names the hero, and his place from 0 on.
    registerEntryPoint({.name = "addChangeSigilPanel", .open = [](const Value& target) {
                            return make<ChangeSigilPanel>(heroOr(target["hero"]), target["place"].toInt());
                        }});
    registerEntryPoint({.name = "addLvUpSigilPanel",
        .open = [](const Value& sigil) { return make<LvUpSigilPanel>(sigil.toInt()); }});
}

}

void registerGrowthRoom()
{
    registerSigils();
    registerSouls();
}
