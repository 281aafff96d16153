#include "heroes/HeroesRoom.h"

#include "core/DataModel.h"
#include "core/SignOut.h"
#include "core/Stage.h"
#include "heroes/CardBookController.h"
#include "heroes/CardBookMainPanel.h"
#include "heroes/CombinedcardChoosePanel.h"
#include "heroes/CombinedcardNinjaPanel.h"
#include "heroes/CombinedcardShowPanel.h"
#include "heroes/Combinedduihuan.h"
#include "heroes/EvolutionPanel.h"
#include "heroes/ExtractCardPanel.h"
#include "heroes/ExtractPanel.h"
#include "heroes/ExtractResultPanel.h"
#include "heroes/ExtractTenResultPanel.h"
#include "heroes/HeroBookInfoPanel.h"
#include "heroes/HeroChoosePanel.h"
#include "heroes/HeroHandBook.h"
#include "heroes/HeroLevelUpPanel.h"
#include "heroes/NinjaPanel.h"
#include "heroes/SkinCardPanel.h"
#include "heroes/TimerNinjaPanel.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"

namespace {

// Who draws again stays on the screen, and it begins anew.
template <class Panel>
Ref<Panel> resultPanel(const Value& result, void (Panel::*begin)())
{
    Panel::take(result);
    if (auto* shown = dynamic_cast<Panel*>(GameMain::instance()->curPanel())) {
        (shown->*begin)();
        return nullptr;
    }
    return make<Panel>(0, 488);
}

// The hero whom the strip shows: the one that is named, else the last one as long as he is there.
void chooseHero(const Value& hero)
{
    ScrollPanel::curHeroId = heroOr(hero.truthy() ? hero : Value(ScrollPanel::curHeroId));
}

// In the tutorial it is the first companion who learns.
Value pupil()
{
    constexpr int firstCompanion = 40009;
    const auto heroes = DataModel::roleCardList.items();
    const auto found = std::ranges::find_if(heroes,
        [](const Value& hero) { return hero["card_id"].toInt() == firstCompanion && hero["place"].toInt() != -1; });
    return found == heroes.end() ? Value() : (*found)["id"];
}

void registerHeroes()
{
    registerEntryPoint({.name = "addNinjaPanel", .open = [](const Value& hero) {
                            chooseHero(hero);
                            return make<NinjaPanel>();
                        }});
    registerEntryPoint({.name = "addHeroLeveUpPanel", .open = [](const Value& hero) {
                            chooseHero(stage().isInGuide ? pupil() : hero);
                            return make<HeroLevelUpPanel>();
                        }});
    registerEntryPoint({.name = "addBookPanel", .open = [](const Value&) { return make<HeroHandBook>(); }});
    // `hid` is the hero's row; `uid` the player's own card, or `evo_level` and `break_level` of somebody else.
    registerAction("addHeroBookInfo", [](const Value& who) {
        if (!DataModel::cardList[who["hid"]].isNull())
            GameMain::instance()->addSheet(make<HeroBookInfoPanel>(
                who["hid"], who["uid"].text(), who["evo_level"].toInt(), who["break_level"].toInt()));
    });
}

void registerDraws()
{
    registerEntryPoint({.name = "addExtractPanel", .open = [](const Value&) { return make<ExtractPanel>(0, 488); }});
    registerEntryPoint(
        {.name = "addExtractCardPanel", .open = [](const Value&) { return make<ExtractCardPanel>(0, 488); }});
    registerEntryPoint({.name = "addExtractResultPanel", .open = [](const Value& draw) {
                            GameMain::instance()->hideGameMask();
                            return resultPanel(draw, &ExtractResultPanel::updateCard);
                        }});
    registerEntryPoint({.name = "addExtractTenResultPanel",
        .open = [](const Value& draws) { return resultPanel(draws, &ExtractTenResultPanel::present); }});
    registerAction("addTimeNinjaHelp", [](const Value&) { TimerNinjaPanel::showOverCurrentPanel(); });
    atSignOut([] {
        ExtractResultPanel::take({});
        ExtractTenResultPanel::take({});
    });
}

void registerForms()
{
    // The value is the owned hero who shall change, if one is chosen already.
    registerEntryPoint(
        {.name = "addEvolutionPannel", .open = [](const Value& hero) { return make<EvolutionPanel>(hero.text()); }});
    registerEntryPoint({.name = "addTupoPanel",
        .gate = "open_heroBreak",
        .gateForm = GateForm::MessageBox,
        .open = [](const Value& hero) { return make<tupoPanel>(hero.text()); }});
    registerEntryPoint({.name = "addHeroChoosePanel", .open = [](const Value&) { return make<HeroChoosePanel>(); }});
    registerEntryPoint(
        {.name = "addtupoHeroChoosePanel", .open = [](const Value&) { return make<tupoHeroChoosePanel>(); }});
    registerEntryPoint({.name = "addSkinCardPanel", .gate = "open_skin_level", .open = [](const Value& hero) {
                            return make<SkinCardPanel>(heroOr(hero));
                        }});
}

void registerFusion()
{
    // With a fusion card the choice of its members begins, without one it goes on.
    registerEntryPoint({.name = "addCombinedcardNinjaPanel", .open = [](const Value& fusionCard) {
                            if (fusionCard.truthy()) {
                                CombinedcardNinjaPanel::_curHeroId = fusionCard.text();
                                CombinedcardNinjaPanel::list.clear();
                            }
                            return make<CombinedcardNinjaPanel>();
                        }});
    registerEntryPoint({.name = "addCombinedcardChoosePanel",
        .open = [](const Value& place) { return make<CombinedcardChoosePanel>(place.toInt()); }});
    registerEntryPoint({.name = "addCombinedcardShowPanel", .open = [](const Value& fusionCard) {
                            ScrollPanel::curHeroId = heroOr(fusionCard);
                            return make<CombinedcardShowPanel>();
                        }});
    registerEntryPoint({.name = "addCombinedduihuan", .open = [](const Value& fusionCard) {
                            ScrollPanel::curHeroId = heroOr(fusionCard);
                            return make<Combinedduihuan>(ScrollPanel::curHeroId);
                        }});
    atSignOut([] {
        CombinedcardNinjaPanel::_curHeroId.clear();
        CombinedcardNinjaPanel::list.clear();
    });
}

void registerCardBook()
{
    registerAction("cardbookInit", [](const Value&) {
        if (isOpen("open_cardbook", GateForm::Toast, true))
            make<CardBookController>()->cardbookInit();
    });
    registerEntryPoint(
        {.name = "addCardBookMainPanel", .open = [](const Value&) { return make<CardBookMainPanel>(); }});
}

}

void registerHeroesRoom()
{
    registerHeroes();
    registerDraws();
    registerForms();
    registerFusion();
    registerCardBook();
}
