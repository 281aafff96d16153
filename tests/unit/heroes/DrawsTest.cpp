#include "core/DataModel.h"
#include "core/GuestHero.h"
#include "core/ServerTime.h"
#include "heroes/ExtractController.h"
#include "unit/core/CommandTest.h"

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
        own(3'000'000'000);
        EXPECT_TRUE(ExtractController::canPay(currency, draws)) << price;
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

// The draws of one or ten heroes lead to the screens that show them.
class DrawReplies : public CommandTest {
protected:
    struct Results : QuietMainScreen {
        void open(std::string_view, const Value& value) override { shown = toJson(value); }
        std::string shown;
    };

    DrawReplies()
    {
        DataModel::basic = Value::object({{"initCardCount", setting("initCardCount", "[50,10,100]")}});
        DataModel::itemList
            = parseJson(R"({"2030031": {"id": 2030031, "awardsCard": ["card", {"id": 40031}]}})").value();
        DataModel::cardList = parseJson(R"({"40031": {"id": 40031}})").value();
        DataModel::userObject = make<UserObject>();
        DataModel::userObject->cardCount = 50;
    }
    ~DrawReplies() override
    {
        DataModel::reset();
        for (Value* table : {&DataModel::basic, &DataModel::itemList, &DataModel::cardList})
            *table = Value::object();
    }

    Results results;
};

TEST_F(DrawReplies, ShowWhatHasComeAndNothingElse)
{
    const auto one = [] { make<ExtractController>()->startOne(Value::object({{"type", 2}})); };
    const auto ten = [] { make<ExtractController>()->startTen(); };
    const auto tenByPoints = [] { make<ExtractController>()->startTenPoint(); };
    const std::string hero = R"({"card": {"id": "9", "card_id": "40012", "evo_level": "2"}})";
    const std::string chip = R"({"id": "2030031", "item_id": "2030031", "num": "3"})";
    const struct {
        std::function<void()> draw;
        std::string reply, shown;
        int heroes, chips;
    } cases[] = {
        {one, R"({"card": [], "bag_change": []})", "", 0, 0},
        {one, R"({"card": )" + hero + "}",
            R"({"type":{"type":2},"cardId":"40012","evoLeve":"2","itemId":"","count":0})", 1, 0},
        {one, R"({"card": )" + hero + R"(, "bag_change": {"0": )" + chip + R"(}, "bag_change_count": "2"})",
            R"({"type":{"type":2},"cardId":"40012","evoLeve":"2","itemId":"2030031","count":2})", 1, 3},
        {one, R"({"bag_change": [)" + chip + "]}",
            R"({"type":{"type":2},"cardId":"","evoLeve":null,"itemId":"2030031","count":0})", 0, 3},
        {ten, R"({"bag_change": [{"id": "2030001", "item_id": "2030001", "num": "1"}, )" + chip + "]}", "", 0, 3},
        {tenByPoints, R"({"bag_change": [[)" + chip + "]]}",
            R"({"list":[{"card":{"card_id":"40031","evo_level":0,"isDis":true}}],"form":"point"})", 0, 3},
    };
    for (const auto& [draw, reply, shown, heroes, chips] : cases) {
        DataModel::roleCardList = Value::object();
        DataModel::roleItemList = Value::object();
        results.shown.clear();
        answer(draw, reply);
        EXPECT_EQ(results.shown, shown) << reply;
        EXPECT_EQ(DataModel::roleCardList.size(), heroes) << reply;
        EXPECT_EQ(DataModel::roleItemList[2030031]["num"].toInt(), chips) << reply;
    }
}

}
