#include "Clock.h"

#include <chrono>
#include <cmath>
#include <optional>

namespace {

constexpr int dayLength = 86400, zone = -7 * 3600; // seconds; the zone from UTC
constexpr int firstMonday = 4; // of 1970, counted from 0

double ahead = 0; // of the machine's clock
std::optional<double> standing;

double machineTime()
{
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

}

double exactTime()
{
    return standing.value_or(machineTime() + ahead);
}

double timeNow()
{
    return std::floor(exactTime());
}

int today()
{
    return static_cast<int>((exactTime() + zone) / dayLength);
}

double beginningOf(int day)
{
    return static_cast<double>(day) * dayLength - zone;
}

int weekOf(int day)
{
    return (day + 7 - firstMonday) / 7;
}

void setTime(double unixSeconds, bool goesOn)
{
    ahead = unixSeconds - machineTime();
    standing = goesOn ? std::nullopt : std::optional(unixSeconds);
}

bool timeStands()
{
    return standing.has_value();
}
