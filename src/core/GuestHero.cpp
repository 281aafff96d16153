#include "core/GuestHero.h"

#include "core/DataModel.h"
#include "core/ServerTime.h"

#include <cmath>

namespace {

constexpr const char* Offer = "brokenPart"; // a list: the item, nothing, the time when the offer ends
constexpr int Day = 24 * 60 * 60;

}

Value heroOfChip(const Value& itemId)
{
    return DataModel::cardList[DataModel::itemList[itemId]["awardsCard"][1]["id"]];
}

Value guestHero()
{
    return heroOfChip(DataModel::parsedSetting(Offer)[0]);
}

int guestDaysLeft()
{
    const double days = (DataModel::parsedSetting(Offer)[2].toNumber() - std::floor(serverTime())) / Day;
    if (days > 1)
        return static_cast<int>(days) + 1;
    return days > 0 ? 1 : 0;
}
