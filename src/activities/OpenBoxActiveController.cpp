#include "activities/OpenBoxActiveController.h"

#include "core/BagUtil.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

enum Text { Received = 10021, NoEvent = 19408 };

}

void OpenBoxActiveController::getData()
{
    call("increment/loading", [](const Value& reply) {
        if (reply["role_data"].empty()) {
            stage().addMsgboxPanel(getText(NoEvent), Box::Ok);
            return;
        }
        state = reply;
        hub().noteChange("luckyBoxes");
        hub().open("addBoxActivePanel", reply);
    });
}

void OpenBoxActiveController::openbox(const Value& order)
{
    call(
        "increment/user_item",
        [](const Value& reply) {
            const Value awards = reply["item_awards"];
            if (awards.empty())
                return;
            BagUtil::addItems(awards);
            stage().addMsgboxPanel(getText(Received) + "\n" + BagUtil::awardText(awards, " x", " "), Box::Ok,
                [] { make<OpenBoxActiveController>()->getData(); });
        },
        order);
}
