#include "activities/NoodleController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

constexpr int EnergyGained = 10037; // text
constexpr int EnergyOfMeal = 50;

}

void NoodleController::initNoodle()
{
    call("noodle/getNoodleInfo",
        [](const Value& reply) { DataModel::gameUserObject->noodle = reply["noodle"].isSet(); });
}

void NoodleController::commitNoodle()
{
    call("noodle/getNoodle", [](const Value&) {
        DataModel::gameUserObject->noodle = false;
        stage().addMsgboxPanel(getText(EnergyGained, Value::object({{"point", EnergyOfMeal}})), Box::Ok);
    });
}

void NoodleController::continuLoginGetAward(int index)
{
    call(
        "noodle/continueLogin",
        [](const Value& reply) {
            const Value award = reply["bag_change"];
            if (award.empty())
                return;
            if (!award.has("id")) // else it is a currency
                BagUtil::putItemRecord(award[0]);
            --DataModel::gameUserObject->ContinuCount;
        },
        Value::object({{"index", index}}));
}
