#include "core/ResultController.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/records/ResultObject.h"

#include <algorithm>

namespace {

void replacePlayer(const Value& player)
{
    DataModel::lastUserObject = DataModel::userObject;
    DataModel::userObject = make<UserObject>(player);
    hub().refreshTopBar();
    if (DataModel::gameUserObject)
        DataModel::gameUserObject->recoverMp();
}

// Whether the player has changed since this record was written. One that doesn't say when that was counts as new: it
// may hold what he has just paid for.
bool isOld(const Value& player)
{
    const Value written = player["timestamp"];
    return written.isSet() && DataModel::userObject && written.toNumber() < DataModel::userObject->timestamp;
}

void takeBroadcasts(const Value& broadcasts)
{
    stage().TV_list = broadcasts;
    for (const std::string& index : broadcasts.keys())
        stage().TV_index = std::max(stage().TV_index, Value(index).toInt());
}

}

void ResultController::start(const Value& data)
{
    Value player = data["user_change"];
    if (isOvertaken && isOld(player))
        player = {};
    setServerTime(data["lineup"]["timestamp"]);
    setServerTime(player["timestamp"]);
    DataModel::resultObject = make<ResultObject>(data["result"]);
    if (player.isSet())
        replacePlayer(player);
    if (GameUserObject* counters = DataModel::gameUserObject.get()) {
        counters->can_task_record |= data["isAchievement"].isSet();
        counters->isMail |= data["isMail"].isSet();
    }
    // What he has ever paid only grows.
    if (const int total = data["zf_total"].toInt(); total > (isOvertaken ? DataModel::zf_total() : 0)) {
        DataModel::setZf_total(total);
        hub().noteChange("zf_total");
    }
    if (const Value broadcasts = data["show_tv"]; broadcasts.isSet())
        takeBroadcasts(broadcasts);
}
