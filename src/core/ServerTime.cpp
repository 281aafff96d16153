#include "core/ServerTime.h"

#include "core/DataModel.h"
#include "engine/Clock.h"

double serverTime()
{
    return wallTime() - DataModel::subTime / 1000;
}

void setServerTime(const Value& seconds)
{
    if (seconds.isSet())
        DataModel::subTime = (wallTime() - seconds.toNumber()) * 1000;
}
