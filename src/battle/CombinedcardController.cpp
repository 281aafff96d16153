#include "battle/CombinedcardController.h"

#include "battle/PointController.h"
#include "battle/StageChain.h"
#include "core/BagUtil.h"
#include "core/Hub.h"
#include "core/Stage.h"

void CombinedcardController::groupFight(const Value& data)
{
    call("barrier/groupStart", [](const Value& record) {
        stage().removeConnectionLoading();
        stage().addPlayer(record);
        const Value result = record["result"];
        fusionStages().openNextStage(result["new_barrier"]);
        if (Value fought = fusionStages().record(result["cur_data"]["id"]); !fought.isNull())
            fought.set("stars", result["cur_data"]["stars"]);
        PointController::takePointAwards(result["cur_pointaward_list"]);
        hub().dataChanged(fusionStages().recordsName);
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
