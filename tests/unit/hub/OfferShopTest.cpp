#include "hub/OfferShop.h"

#include "core/DataModel.h"
#include "core/ServerTime.h"
#include "engine/Clock.h"

#include <gtest/gtest.h>

// The server sells by its own clock, and that of the device may be years away from it.
TEST(OfferShop, ListsWhatTheServerSellsNow)
{
    constexpr int now = 1'700'000'000, hour = 3600;
    setWallTime(hour);
    setServerTime(now);
    const struct {
        int start, over;
        bool isOnSale;
    } cases[] = {{now - hour, now + hour, true}, {now - hour, -1, true}, {now + hour, -1, false},
        {now - 2 * hour, now - hour, false}};
    for (const auto& [start, over, isOnSale] : cases)
        EXPECT_EQ(OfferShop::isOnSale(Value::object({{"startTime", start}, {"overTime", over}})), isOnSale)
            << start << ' ' << over;
    DataModel::subTime = 0;
}
