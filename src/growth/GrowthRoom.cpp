#include "growth/GrowthRoom.h"

#include "core/DataModel.h"
#include "core/SignOut.h"
#include "growth/BloodafterPanel.h"
#include "growth/ChangeSigilPanel.h"
#include "growth/ChooseSkillPanel.h"
#include "growth/GrowPanel.h"
#include "growth/HeroSkillPanel.h"
#include "growth/LvUpSigilPanel.h"
#include "growth/NinjaNewSoulPanel.h"
#include "growth/PersonSigilPanel.h"
#include "growth/PillPanel.h"
#include "growth/ResolveHeroChoosePanel.h"
#include "growth/ResolveNewNinjaPanel.h"
#include "growth/ResolveSyntheticPanel.h"
#include "growth/ScrollDataPanel.h"
#include "growth/ScrollListPanel.h"
#include "growth/ScrollOppPanel.h"
#include "growth/SeekSigilPanel.h"
#include "growth/SkillCombinePanel.h"
#include "growth/SkillPanel.h"
#include "growth/SoulChoosePanel.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"

namespace {

void registerSkills()
{
    registerEntryPoint({.name = "addHeroSkillPanel", .open = [](const Value& hero) {
                            ScrollPanel::curHeroId = heroOr(hero);
                            return make<HeroSkillPanel>();
                        }});
    registerEntryPoint(
        {.name = "addSkillPanel", .open = [](const Value& hero) { return make<SkillPanel>(heroOr(hero)); }});
    registerEntryPoint({.name = "addHeroMainSkillPanel",
        .open = [](const Value& hero) { return make<MainSkillPanel>(heroOr(hero)); }});
    // The value is a hero, or an object with `hero` and `index`: 2 for the second passive place.
    registerEntryPoint({.name = "addHeroPassiveSkillPanel", .open = [](const Value& value) {
                            const Value hero = value.isObject() ? value["hero"] : value;
                            return make<PassiveSkillPanel>(heroOr(hero), value["index"].toInt());
                        }});
    // The value is an owned slay skill; without one it is that of the battle hero. Nobody else is fed in place of a
    // hero whose skill the server hasn't told yet.
    registerEntryPoint({.name = "addSkillCombinePanel", .open = [](const Value& value) -> Ref<BasePanel> {
                            const Value skill
                                = value.isNull() ? DataModel::getRoleBattleCard()["role_skill_id"] : value;
                            if (DataModel::roleCardList[DataModel::roleSkillList[skill]["role_card_id"]].isNull())
                                return nullptr;
                            return make<SkillCombinePanel>(skill);
                        }});
    // `hero`, `skillType`: one of SkillPlace, and the records among which he can choose: `curdata`.
    registerEntryPoint({.name = "addChooseHeroSkill", .open = [](const Value& value) {
                            return make<ChooseSkillPanel>(DataModel::roleCardList[heroOr(value["hero"])],
                                value["skillType"].text(), value["curdata"]);
                        }});
}

void registerScrolls()
{
    registerEntryPoint({.name = "addScrollListPanel", .gate = "open_scroll", .open = [](const Value&) {
                            return make<ScrollListPanel>();
                        }});
    // The value is a scroll, or an object with its `id`; a skill screen adds `fromScroll` and `hero`.
    registerEntryPoint({.name = "addScrollDataPanel", .open = [](const Value& value) -> Ref<BasePanel> {
                            if (value.has("fromScroll")) {
                                ScrollDataPanel::fromScroll = value["fromScroll"].text();
                                ScrollDataPanel::fromHero = value["hero"].text();
                            }
                            const Value scroll = value.isObject() ? value["id"] : value;
                            if (DataModel::scrollList[scroll].isNull())
                                return make<ScrollListPanel>();
                            return make<ScrollDataPanel>(scroll);
                        }});
    // The value is a fragment. Who looks for other opponents stays on the screen.
    registerEntryPoint({.name = "addScrollOppPanel", .open = [](const Value& fragment) -> Ref<BasePanel> {
                            if (dynamic_cast<ScrollOppPanel*>(GameMain::instance()->curPanel()))
                                return nullptr;
                            return make<ScrollOppPanel>(fragment);
                        }});
    atSignOut([] {
        ScrollDataPanel::fromScroll = ScrollDataPanel::FromList;
        ScrollOppPanel::forget();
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
    registerEntryPoint(
        {.name = "addLvUpSigilPanel", .open = [](const Value& sigil) { return make<LvUpSigilPanel>(sigil.toInt()); }});
}

void registerSouls()
{
    registerEntryPoint(
        {.name = "ninjaNewSoul", .open = [](const Value& hero) { return make<NinjaNewSoulPanel>(plainHeroOr(hero)); }});
    registerEntryPoint(
        {.name = "addResolveHeroChoosePanel", .open = [](const Value&) { return make<ResolveHeroChoosePanel>(); }});
    // The value names the hero, and his place from 0 on.
    registerEntryPoint({.name = "addSoulChoose", .open = [](const Value& target) {
                            return make<SoulChoosePanel>(heroOr(target["hero"]), target["place"].toInt());
                        }});
    registerEntryPoint(
        {.name = "resolveSynthetic", .open = [](const Value&) { return make<ResolveSyntheticPanel>(); }});
    registerEntryPoint({.name = "addResSyntheticChoose",
        .open = [](const Value& place) { return make<ResSyntheticChoosePanel>(place.toInt()); }});
    registerEntryPoint(
        {.name = "addResolveNewNinjaPanel", .open = [](const Value&) { return make<ResolveNewNinjaPanel>(); }});
    atSignOut([] { ResolveSyntheticPanel::SouArr = {}; });
}

void registerTraining()
{
    registerEntryPoint({.name = "addGrowPanel", .gate = "open_growLevel", .open = [](const Value& hero) {
                            ScrollPanel::curHeroId = heroOr(hero);
                            return make<GrowPanel>();
                        }});
    // The value is a hero, or an object with `hero` and the `attribute` of the tab. Without one it is for the hero whom
    // the player has looked at last.
    registerEntryPoint({.name = "addPillPanel", .gate = "open_pillLevel", .open = [](const Value& value) {
                            const Value hero = value.isObject() ? value["hero"] : value;
                            ScrollPanel::curHeroId = heroOr(hero.truthy() ? hero : Value(ScrollPanel::curHeroId));
                            return make<PillPanel>(value["attribute"].text());
                        }});
    registerEntryPoint({.name = "addBloodafterPanel", .gate = "open_bloodLevel", .open = [](const Value& hero) {
                            ScrollPanel::curHeroId = heroOr(hero);
                            return make<BloodafterPanel>();
                        }});
    atSignOut([] { ScrollPanel::curHeroId.clear(); });
}

} // namespace

void registerGrowthRoom()
{
    registerSkills();
    registerScrolls();
    registerSigils();
    registerTraining();
    registerSouls();
}
