#include "core/ServerTime.h"

#include "core/DataModel.h"
#include "core/NewDay.h"
#include "engine/Clock.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr int Day = 24 * 60 * 60;
constexpr int ServerZone = -7 * 60 * 60; // from UTC

}

double serverTime()
{
    return wallTime() - DataModel::subTime / 1000;
}

int secondsLeft(double seconds)
{
    return static_cast<int>(std::clamp<double>(seconds, 0, std::numeric_limits<int>::max()));
}

double serverTimeOfDay()
{
    return std::fmod(serverTime() + ServerZone, Day);
}

int serverDay()
{
    return static_cast<int>((serverTime() + ServerZone) / Day);
}

void setServerTime(const Value& seconds)
{
    if (!seconds.isSet())
        return;
    DataModel::subTime = (wallTime() - seconds.toNumber()) * 1000;
    lookAtDay();
}
