#include "activities/ExpActiveController.h"

#include "activities/ExpenseActivePanel.h"
#include "core/BagUtil.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

enum Text { Exchanged = 18067, Claimed = 18068 };

void take(const Value& reply)
{
    ExpenseActivePanel::btnList = reply["btn"];
    ExpenseActivePanel::config = reply["configs"];
}

}

void ExpActiveController::getActiveBtn()
{
    call("event/activeBtn", [](const Value& reply) {
        take(reply);
        hub().open("addDogActivePanel", true);
    });
}

void ExpActiveController::getActiveInfo()
{
    call("event/activeBtn", [](const Value& reply) {
        take(reply);
        hub().noteChange("events");
    });
}

void ExpActiveController::getAward(const Value& event)
{
    on(GameEvent::ConnectionError, [] { make<ExpActiveController>()->getActiveInfo(); }); // it may be his all the same
    call(
        "event/activeGetaward",
        [](const Value& reply) {
            if (tellsNothing(reply, {"list", "card_model", "item_awards", "equipment_awards"}))
                return endAsRefused();
            BagUtil::put(reply["card_model"], RewardForm::List, BagUtil::putCardUpdate);
            BagUtil::put(reply["item_awards"], RewardForm::List, BagUtil::putItemRecord);
            BagUtil::put(reply["equipment_awards"], RewardForm::List, BagUtil::putEquipRecord);
            if (reply["type"].truthy())
                ExpenseActivePanel::curType = reply["type"].text();
            if (const Value changed = reply["list"]; !changed.empty())
                ExpenseActivePanel::config.set(changed["id"].text(), changed);
            hub().noteChange("events");
            stage().addMsgboxPanel(getText(reply["type"].same("change") ? Exchanged : Claimed), Box::Ok);
        },
        Value::object({{"id", event}}));
}
