#include "hub/PayController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

constexpr int Received = 10018; // text

}

void PayController::cdkeyUse(const std::string& code, std::function<void(Code)> answered)
{
    call(
        "pay/cdkeyUse",
        [answered = std::move(answered)](const Value& reply) {
            const Value result = reply["result"];
            answered(!result.isSet() ? Code::Unknown : result.text() == "isuse" ? Code::UsedBefore : Code::Taken);
        },
        Value::object({{"cdkey", code}}));
}

// The sender may get something for himself.
void PayController::sendFriendGift(const std::string& player)
{
    call(
        "pay/sendFriendGift",
        [](const Value& reply) {
            const Value got = reply["bag_change"][0];
            if (got.empty())
                return;
            BagUtil::putItemRecord(got);
            const std::string received = BagUtil::withoutLastSeparator(getText(Received));
            stage().addMsgboxPanel(received + ": " + BagUtil::awardName(got["id"]), Box::Ok);
        },
        Value::object({{"uid", player}, {"platform", gameConfig().platform}}));
}

void PayController::checkReceipt()
{
    if (hub().exists()) // else he has signed out since he paid
        call("pay/checkReceipt", [](const Value& reply) { DataModel::userObject->checkVip(reply); });
}
