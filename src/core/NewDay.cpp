#include "core/NewDay.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/Stage.h"

#include <utility>
#include <vector>

namespace {

std::vector<std::function<void()>>& allToBegin()
{
    static std::vector<std::function<void()>> all;
    return all;
}

}

void atNewDay(std::function<void()> beginAnew)
{
    allToBegin().push_back(std::move(beginAnew));
}

// Before a player has entered nothing has been counted.
void lookAtDay()
{
    static int known = 0;
    const int today = serverDay();
    if (std::exchange(known, today) == today || !DataModel::gameUserObject)
        return;
    for (const auto& beginAnew : allToBegin())
        beginAnew();
    if (stage().isInBattle)
        hub().noteChange("day"); // what the server tells then would lie over the battle
    else
        hub().dataChanged("day");
}
