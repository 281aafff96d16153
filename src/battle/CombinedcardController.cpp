#include "battle/CombinedcardController.h"

#include "battle/StageChain.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/records/CardObject.h"

void CombinedcardController::groupFight(const Value& data)
{
    call(
        "barrier/groupStart",
        [](const Value& record) {
            if (record["init"].empty())
                return endAsRefused();
            stage().removeConnectionLoading();
            stage().addPlayer(record);
            fusionStages().takeFight(record["result"]);
        },
        data);
}

void CombinedcardController::sweepFight(const Value& data)
{
    call("barrier/groupsweep", takeSweep, data);
}

// The card keeps what the reply doesn't tell: its sigils, its fostering, its bloodline.
void CombinedcardController::saveGroup(const Value& data)
{
    call(
        "card/saveGroup",
        [](const Value& reply) {
            const Value saved = reply["result"];
            if (!saved.isNull() && saved.empty()) // a success may tell nothing of the card
                return endAsRefused();
            if (const auto card = DataModel::roleCardList[saved["id"]].as<CardObject>())
                card->setObject(saved);
            hub().noteChange("roleCardList");
        },
        data);
}
