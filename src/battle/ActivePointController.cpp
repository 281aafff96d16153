#include "battle/ActivePointController.h"

#include "battle/StageChain.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/records/PointObject.h"
#include "hub/EntryPoints.h"

namespace {

// The battle begins without the wait sign, and the stage gets its new count of tries.
void play(const Value& record, const Value& stages, Value& records)
{
    stage().removeConnectionLoading();
    stage().addPlayer(record);
    const Value fought = record["result"]["activepoint_list"];
    if (!fought.isObject())
        return;
    const auto changed = make<PointObject>(fought);
    changed->setObject(stages[fought["barrier_id"]]);
    records.set(fought["id"].text(), changed);
}

}

void ActivePointController::fight(const Value& data)
{
    call(
        "barrier/ActivePointStart",
        [](const Value& record) {
            play(record, DataModel::activePointList, DataModel::roleActivePointList);
            hub().noteChange("roleActivePointList");
        },
        data);
}

void ActivePointController::heroFight(const Value& data)
{
    call(
        "barrier/HeroPointStart",
        [](const Value& record) {
            play(record, DataModel::heroPointList, DataModel::roleHeroPointList);
            heroStages().openNextStage(record["result"]["new_hero_barrier"]);
            hub().noteChange(heroStages().recordsName);
        },
        data);
}

void ActivePointController::getActivePointTimer(const Value& data)
{
    if (!isOpen("open_activePoint"))
        return;
    call(
        "barrier/getTimer",
        [](const Value& reply) {
            hub().open(
                "addActiveSencondPanel", Value::object({{"open", reply["open"]}, {"nextOpen", reply["nextOpen"]}}));
        },
        data);
}
