#include "activities/ActivitiesRoom.h"

#include "activities/AchievementPanel.h"
#include "activities/ActivePanel.h"
#include "activities/AnswersPanel.h"
#include "activities/BoxAcetivePanel.h"
#include "activities/ContinuousLoginPanel.h"
#include "activities/DogActiveSprite.h"
#include "activities/EveryDaySignPanel.h"
#include "activities/ExpActiveController.h"
#include "activities/ExpenseActivePanel.h"
#include "activities/NoodlePannle.h"
#include "activities/OpenBoxActiveController.h"
#include "activities/RechargePanel.h"
#include "activities/ScoreShopPanel.h"
#include "activities/ShopController.h"
#include "activities/ShopMainPanel.h"
#include "activities/ShopPanel.h"
#include "activities/VIPInfoPanel.h"
#include "core/DataModel.h"
#include "core/NewDay.h"
#include "core/SignOut.h"
#include "hub/EntryPoints.h"
#include "hub/MainPanel.h"

namespace {

void registerShops()
{
    registerEntryPoint(
        {.name = "addShopMainPanel", .bar = "shop", .open = [](const Value&) { return make<ShopMainPanel>(); }});
    // The value is the tab: "equip", "item", "box" or "jewel".
    registerAction("addShopPanel", [](const Value& type) { make<ShopController>()->initItemShop(type); });
    registerEntryPoint(
        {.name = "addShopPanelOk", .open = [](const Value& type) { return make<ShopPanel>(type.text()); }});
    registerAction("initScoreShop", [](const Value&) { make<ShopController>()->initScoreShop(); });
    registerEntryPoint({.name = "addscoreShopPanel", .open = [](const Value&) { return make<ScoreShopPanel>(); }});
    registerEntryPoint(
        {.name = "addRechargePanel", .bar = "shop", .lightsInReviewOnly = true, .open = [](const Value&) {
             return make<RechargePanel>();
         }});
    registerEntryPoint({.name = "addVIPInfoPanel", .open = [](const Value&) { return make<VIPInfoPanel>(); }});
    atSignOut([] {
        ShopView::allExchange = {};
        ScoreShopPanel::shopInfo = {};
        ScoreShopPanel::score = 0;
    });
}

void registerDaily()
{
    registerAction("addAchievementPanel", [](const Value&) { make<AchievementController>()->updateRecordList(); });
    registerEntryPoint(
        {.name = "addAchievementPanelOk", .bar = "pvp", .lightsInReviewOnly = true, .open = [](const Value&) {
             return make<AchievementPanel>();
         }});
    registerEntryPoint({.name = "addAnswerPanel", .open = [](const Value&) { return make<AnswersPanel>(); }});
    registerEntryPoint(
        {.name = "addEveryDaySginPanel", .open = [](const Value&) { return make<EveryDaySignPanel>(); }});
    registerEntryPoint({.name = "addNoodlePanel", .open = [](const Value&) { return make<NoodlePannle>(); }});
    registerEntryPoint(
        {.name = "addContinuousLoginPanel", .open = [](const Value&) { return make<ContinuousLoginPanel>(); }});
    atSignOut([] {
        AnswersPanel::forget();
        ContinuousLoginPanel::forget();
    });
    atNewDay([] {
        AnswersPanel::answerQ = Value::list();
        DataModel::gameUserObject->daySgin = true;
    });
}

void registerEvents()
{
    MainPanel::makeMascot = [] { return make<DogActiveSprite>(); };
    registerEntryPoint({.name = "addDogActivePanel",
        .open = askFirst([] { make<ExpActiveController>()->getActiveBtn(); },
            [](const Value&) { return make<ExpenseActivePanel>(); },
            [] { return !ExpenseActivePanel::btnList.empty(); })});
    registerEntryPoint({.name = "addBoxActivePanel",
        .open = askFirst(
            [] { make<OpenBoxActiveController>()->getData(); }, [](const Value&) { return make<BoxAcetivePanel>(); })});
    atSignOut([] {
        ExpenseActivePanel::forget();
        OpenBoxActiveController::state = {};
    });
}

}

void registerActivitiesRoom()
{
    registerEntryPoint(
        {.name = "addActivePanel", .bar = "active", .open = [](const Value&) { return make<ActivePanel>(); }});
    registerShops();
    registerDaily();
    registerEvents();
}
