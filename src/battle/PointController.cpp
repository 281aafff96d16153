#include "battle/PointController.h"

#include "battle/StageChain.h"
#include "core/BagUtil.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "hub/GameMain.h"

namespace {

constexpr int ReceivedText = 10018;

// The tutorial has let the player fight; it goes on beneath the battle.
void continueGuide()
{
    constexpr int lastFight = 29;
    const int step = stage().guideStep;
    if (step == 2 || step == 11 || step == 22)
        hub().addGameMask(step + 1);
    else if (step == lastFight && GameMain::instance())
        GameMain::instance()->removeGameMask();
}

}

void PointController::fight(const Value& data, Play play)
{
    call(
        "barrier/start",
        [data, play = std::move(play)](const Value& record) {
            if (record["init"].empty())
                return endAsRefused();
            lastSendObject = data;
            if (play)
                play(record);
            else
                stage().addPlayer(record);
            storyStages().takeFight(record["result"]);
            continueGuide();
        },
        data);
}

void PointController::getPointAward(const Value& data)
{
    call(
        "barrier/getStartAward",
        [](const Value& reply) {
            if (reply.has("bag_change") && tellsNothing(reply, {"bag_change", "pointaward_list"}))
                return endAsRefused();
            const Value items = reply["bag_change"];
            BagUtil::put(items, RewardForm::First, BagUtil::putItemRecord);
            if (!items.empty())
                stage().addMsgboxPanel(getText(ReceivedText) + BagUtil::awardName(items[0]["item_id"]), Box::Ok);
            if (const Value awards = reply["pointaward_list"]; awards.isList() || awards.isObject())
                takePointAwards(awards); // empty after the last box
            hub().noteChange(storyStages().recordsName);
        },
        data);
}

void PointController::sweepFight(const Value& data)
{
    call("barrier/sweep", takeSweep, data);
}
