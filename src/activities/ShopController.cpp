#include "activities/ShopController.h"

#include "activities/ScoreShopPanel.h"
#include "activities/ShopPanel.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

constexpr int Bought = 10019; // text

void takeScores(const Value& info)
{
    ScoreShopPanel::shopInfo = info["info"];
    ScoreShopPanel::score = info["score"].toInt();
    hub().noteChange("market");
}

void takeBought(const Value& reply)
{
    if (reply.has("allExchange"))
        ShopView::allExchange = reply["allExchange"];
}

}

void ShopController::initItemShop(const Value& type)
{
    call("shop/shopInit", [type](const Value& reply) {
        takeBought(reply);
        hub().noteChange("market");
        hub().open("addShopPanelOk", type);
    });
}

void ShopController::start(const Value& row, int count)
{
    on(GameEvent::ConnectionError, [] { make<ShopController>()->initItemShop({}); }); // it may be paid for
    call(
        "item/buy",
        [](const Value& reply) {
            if (tellsNothing(reply, {"bag_change", "bag_jewel"}))
                return endAsRefused();
            BagUtil::put(reply["bag_change"], RewardForm::List, BagUtil::putGoodsRecord);
            BagUtil::removeRecords(DataModel::roleJewelList, reply["bag_jewel"]);
            takeBought(reply);
            stage().addMsgboxPanel(getText(Bought), Box::Ok);
        },
        Value::object({{"id", row}, {"shop_num", count}}));
}

void ShopController::initScoreShop()
{
    call("shop/getScoreShopInfo", [](const Value& reply) {
        takeScores(reply["info"]);
        hub().open("addscoreShopPanel");
    });
}

void ShopController::scoreShoping(const Value& row)
{
    on(GameEvent::ConnectionError, [] { make<ShopController>()->initScoreShop(); }); // it may be paid for
    call(
        "shop/scoreShoping",
        [](const Value& reply) {
            if (tellsNothing(reply, {"bag_change", "equip_change", "card"}))
                return endAsRefused();
            BagUtil::put(reply["bag_change"], RewardForm::First, BagUtil::putItemRecord);
            BagUtil::put(reply["equip_change"], RewardForm::First, BagUtil::putEquipRecord);
            BagUtil::put(reply["card"], RewardForm::One, BagUtil::putCardUpdate);
            takeScores(reply["info"]);
            stage().addMsgboxPanel(getText(Bought), Box::Ok);
        },
        Value::object({{"id", row}}));
}
