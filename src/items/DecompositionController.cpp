#include "items/DecompositionController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"

int DecompositionController::iron()
{
    return DataModel::roleItemList[Iron]["num"].toInt();
}

void DecompositionController::decomposition(const Value& equips)
{
    const Value gone = equips.deepCopy();
    call(
        "decomposition/decomposition",
        [gone](const Value& reply) {
            if (tellsNothing(reply, {"award", "count"}))
                return endAsRefused();
            BagUtil::put(reply["award"], RewardForm::Wrapped, BagUtil::putItemRecord);
            BagUtil::removeRecords(DataModel::roleEquipList, gone);
        },
        Value::object({{"equips", gone}}));
}

void DecompositionController::enterShop()
{
    call("decomposition/entershop", [](const Value& reply) {
        DataModel::cost_stone_count = reply["refreshCount"].toInt();
        hub().open("addDecShopPanel", reply);
    });
}

void DecompositionController::buyItem(const Value& offer, int cost)
{
    call(
        "decomposition/buyItem",
        [cost](const Value& reply) {
            if (reply["award"].empty())
                return;
            BagUtil::put(reply["award"], RewardForm::List, BagUtil::putItemRecord);
            BagUtil::consumeItems(Value::object({{std::to_string(Iron), cost}}));
        },
        Value::object({{"id", offer}}));
}

void DecompositionController::ifCanRefresh()
{
    call("decomposition/ifCanRefresh", {});
}
