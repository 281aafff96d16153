#include "battle/StageChain.h"

#include "core/BagUtil.h"
#include "core/BaseController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/records/PointObject.h"

namespace {

constexpr int Day = 86400; // seconds
constexpr int StoryAreas = 130001, FusionAreas = 120001;
constexpr int StoryNextArea = 128001, FusionNextArea = 138001;

enum State { Newest = 1, Passed = 2 };

}

const StageChain& storyStages()
{
    static const StageChain chain{"rolePointList", &DataModel::pointList, &DataModel::rolePointList,
        &PointObject::newsetPointId, &DataModel::pveareaList, StoryAreas, StoryNextArea, false};
    return chain;
}

const StageChain& heroStages()
{
    static const StageChain chain{"roleHeroPointList", &DataModel::heroPointList, &DataModel::roleHeroPointList,
        &PointObject::newsetHeroPointId, &DataModel::pveareaList, StoryAreas, StoryNextArea};
    return chain;
}

const StageChain& fusionStages()
{
    static const StageChain chain{"rolefatebarrierList", &DataModel::fatebarrierList, &DataModel::rolefatebarrierList,
        &PointObject::newsetCombincardPointId, &DataModel::fatePveareaList, FusionAreas, FusionNextArea};
    return chain;
}

void StageChain::openNextStage(const Value& id) const
{
    const Value row = stage(id);
    const bool isKnown = id.same(*newest) && !record(id).isNull(); // the server may name it again
    if (id.toInt() == 0 || row.isNull() || isKnown)
        return;
    if (Value last = record(*newest); !last.isNull())
        last.set("state", Passed);
    const auto opened = make<PointObject>(
        Value::object({{"id", id}, {"barrier_id", id}, {"state", Newest}, {"stars", 0}, {"count", row["daynum"]}}));
    opened->setObject(row);
    records->set(id.text(), opened);
    *newest = id.toInt();
}

void StageChain::takeFight(const Value& result) const
{
    openNextStage(result["new_barrier"]);
    const Value fought = result["cur_data"];
    BagUtil::change(record(fought["id"]), fought, {"stars", "sptime", "role_count"});
    takePointAwards(result["cur_pointaward_list"]);
    hub().noteChange(recordsName);
}

void takeSweep(const Value& reply)
{
    if (reply["result"].empty())
        return BaseController::endAsRefused();
    BagUtil::takeFightResult(reply["result"]);
}

void takePointAwards(const Value& rows)
{
    DataModel::rolePointAwardList = Value::object();
    rows.each([](std::string_view, const Value& row) {
        DataModel::rolePointAwardList.set(row["id"].text(), make<PointAwardObject>(row));
    });
}

int triesLeft(const Value& stage, const Value& record, int extraTries)
{
    const int allowed = stage["daynum"].toInt() + extraTries;
    const bool isSameDay = !record.isNull() && serverTime() - record["sptime"].toNumber() < Day;
    return isSameDay ? allowed - record["role_count"].toInt() : allowed;
}

int extraHeroTries()
{
    return DataModel::vipList[DataModel::userObject->vip()]["heroAdd"].toInt();
}

bool canFight(const Value& stage)
{
    if (DataModel::userObject->mp < stage["cost"].toInt()) {
        hub().open("buyMp", true);
        return false;
    }
    return hasRoomForLoot();
}

bool hasRoomForLoot()
{
    return !DataModel::userObject->isBeyondBagLimit() && !DataModel::userObject->isBeyondCardLimit();
}
