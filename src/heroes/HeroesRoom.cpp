#include "heroes/HeroesRoom.h"

#include "core/SignOut.h"
#include "heroes/EvolutionPanel.h"
#include "heroes/ExtractCardPanel.h"
#include "heroes/ExtractPanel.h"
#include "heroes/ExtractResultPanel.h"
#include "heroes/ExtractTenResultPanel.h"
#include "heroes/HeroChoosePanel.h"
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
    registerEntryPoint({.name = "addTimeNinjaHelp", .open = [](const Value&) {
                            TimerNinjaPanel::showOverCurrentPanel();
                            return nullptr;
                        }});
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
}

}

void registerHeroesRoom()
{
    registerDraws();
    registerForms();
}
