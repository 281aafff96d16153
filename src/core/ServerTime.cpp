#include "core/ServerTime.h"

#include "core/DataModel.h"
#include "engine/Clock.h"

#include <cmath>

namespace {

constexpr int Day = 24 * 60 * 60;
constexpr int ServerZone = -7 * 60 * 60; // from UTC

}

double serverTime()
{
    return wallTime() - DataModel::subTime / 1000;
}

double serverTimeOfDay()
{
    return std::fmod(serverTime() + ServerZone, Day);
}

double nextServerDay()
{
    return serverTime() - serverTimeOfDay() + Day;
}

void setServerTime(const Value& seconds)
{
    if (seconds.isSet())
        DataModel::subTime = (wallTime() - seconds.toNumber()) * 1000;
}
