#include "hub/HubRoom.h"

#include "core/DataModel.h"
#include "core/NewDay.h"
#include "core/SignOut.h"
#include "core/Stage.h"
#include "core/Teams.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"
#include "hub/HelpPanel.h"
#include "hub/MainPanel.h"
#include "hub/PurchaseQuestion.h"
#include "hub/SysSetingPanel.h"

namespace {

void registerPurchase(const char* name, Purchase (*purchase)(const Value& value))
{
    registerAction(name, [purchase](const Value& value) { askToBuy(purchase(value)); });
}

} // namespace

void registerHubRoom()
{
    atSignOut([] {
        Teams::lent = {};
        stage().TV_list = {}; // each game server has its own broadcasts
        stage().TV_index = -1;
    });
    atNewDay([] {
        for (int* bought : {&DataModel::cost_mp_count, &DataModel::cost_mine_count, &DataModel::cost_acrossmine_count,
                 &DataModel::cost_blood_count, &DataModel::cost_stone_count})
            *bought = 0;
    });
    BasePanel::makeHelpPanel = [](const std::string& helpKey) { return make<HelpPanel>(helpKey); };
    registerEntryPoint(
        {.name = "addMainPanel", .bar = "main", .open = [](const Value&) { return make<MainPanel>(0, 488); }});
    registerEntryPoint(
        {.name = "addSystemSettingPanel", .open = [](const Value&) { return make<SysSetingPanel>(0, 410); }});
    registerAction("addNoticePanel",
        [](const Value&) { GameMain::instance()->addNoticePanel(DataModel::setting("notice_URL").text()); });
    // Only the shop says false.
    registerPurchase("buyMp", [](const Value& isShort) {
        return isShort.isNull() || isShort.truthy() ? Purchase::Energy : Purchase::EnergyInShop;
    });
    registerPurchase("buynum", [](const Value&) { return Purchase::MineGoods; });
    registerPurchase("acrossMineShopBuyNum", [](const Value&) { return Purchase::AcrossMineGoods; });
    registerAction("gotoPvp", [](const Value&) { GameMain::instance()->gotoPvp(); });
}
