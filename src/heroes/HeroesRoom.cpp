#include "heroes/HeroesRoom.h"

#include "core/SignOut.h"
#include "heroes/ExtractCardPanel.h"
#include "heroes/ExtractPanel.h"
#include "heroes/ExtractResultPanel.h"
#include "heroes/ExtractTenResultPanel.h"
#include "heroes/TimerNinjaPanel.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"

namespace {

void registerDraws()
{
    registerEntryPoint({.name = "addExtractPanel", .open = [](const Value&) { return make<ExtractPanel>(0, 488); }});
    registerEntryPoint(
        {.name = "addExtractCardPanel", .open = [](const Value&) { return make<ExtractCardPanel>(0, 488); }});
    registerEntryPoint({.name = "addExtractResultPanel", .open = [](const Value& draw) {
                            ExtractResultPanel::take(draw);
                            GameMain::instance()->hideGameMask();
                            return make<ExtractResultPanel>(0, 488);
                        }});
    registerEntryPoint({.name = "addExtractTenResultPanel", .open = [](const Value& draws) {
                            ExtractTenResultPanel::take(draws);
                            return make<ExtractTenResultPanel>(0, 488);
                        }});
    registerEntryPoint({.name = "addTimeNinjaHelp", .open = [](const Value&) {
                            TimerNinjaPanel::showOverCurrentPanel();
                            return nullptr;
                        }});
    atSignOut([] {
        ExtractResultPanel::take({});
        ExtractTenResultPanel::take({});
    });
}

}

void registerHeroesRoom()
{
    registerDraws();
}
