#include "battle/CombinedcardController.h"

#include "battle/StageChain.h"
#include "core/BagUtil.h"
#include "core/Stage.h"

void CombinedcardController::groupFight(const Value& data)
{
    call("barrier/groupStart", [](const Value& record) {
        stage().removeConnectionLoading();
        stage().addPlayer(record);
        fusionStages().takeFight(record["result"]);
    }, data);
}

void CombinedcardController::sweepFight(const Value& data)
{
    call("barrier/groupsweep", [](const Value& reply) { BagUtil::takeFightResult(reply["result"]); }, data);
}

void CombinedcardController::saveGroup(const Value& data, Result then)
{
    call("card/saveGroup", std::move(then), data);
}
