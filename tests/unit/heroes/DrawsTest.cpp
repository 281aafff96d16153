#include "core/DataModel.h"
#include "core/GuestHero.h"
#include "core/ServerTime.h"
#include "heroes/ExtractController.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

namespace {

Value setting(const char* name, const Value& value)
{
    return Value::object({{"id", name}, {"value", value}});
}

class Draws : public testing::Test {
protected:
    void TearDown() override
    {
        DataModel::reset();
        DataModel::basic = Value::object();
    }

private:
    QuietStage _stage;
};

TEST_F(Draws, CostExactlyTheirPrice)
{
    DataModel::basic = Value::object(
        {{"lotteryCost", setting("lotteryCost", "[100,50]")}, {"lotterytenCost", setting("lotterytenCost", 450)}});
    const struct {
        ExtractController::Currency currency;
        int draws;
        unsigned price;
    } cases[] = {
        {ExtractController::Gems, 1, 50},
        {ExtractController::Gems, 10, 450},
        {ExtractController::Points, 1, 100},
        {ExtractController::Points, 10, 1000},
    };
    for (const auto& [currency, draws, price] : cases) {
        DataModel::userObject = make<UserObject>();
        const auto own = [currency](unsigned count) {
            if (currency == ExtractController::Gems)
                DataModel::userObject->setGem(count);
            else
                DataModel::userObject->point = count;
        };
        own(price);
        EXPECT_TRUE(ExtractController::canPay(currency, draws)) << price;
        own(price - 1);
        EXPECT_FALSE(ExtractController::canPay(currency, draws)) << price;
    }
}

TEST_F(Draws, CountTheDaysOfTheGuestHero)
{
    constexpr int now = 1700000000, day = 86400;
    setServerTime(now);
    const struct {
        int left, days;
    } cases[] = {{2 * day, 3}, {day + day / 2, 2}, {day, 1}, {3600, 1}, {0, 0}, {-day, 0}};
    for (const auto& [left, days] : cases) {
        const std::string offer = "[2030031,0," + std::to_string(now + left) + "]";
        DataModel::basic = Value::object({{"brokenPart", setting("brokenPart", offer)}});
        EXPECT_EQ(guestDaysLeft(), days) << left;
    }
}

}
