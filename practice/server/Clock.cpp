#include "Clock.h"

#include <chrono>
#include <cmath>
#include <optional>

namespace {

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
    return static_cast<int>(exactTime() / 86400);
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
