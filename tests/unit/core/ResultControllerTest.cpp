#include "core/ResultController.h"

#include "core/DataModel.h"
#include "core/NewDay.h"
#include "core/ServerTime.h"
#include "engine/data/Json.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

namespace {

void take(const char* data)
{
    make<ResultController>()->start(*parseJson(data));
}

}

TEST(ResultController, replacesThePlayerAndKeepsWhatAReplyDoesNotName)
{
    const QuietStage stage;
    QuietMainScreen mainScreen;
    DataModel::reset();
    DataModel::gameUserObject = nullptr;
    take(R"({"user_change": {"id": 7, "level": 3, "honor": 20}, "isMail": 1})");
    DataModel::gameUserObject = make<GameUserObject>();

    mainScreen.notes.clear();
    take(R"({"user_change": {"id": 7, "level": "4"}, "isMail": 1, "zf_total": 60, "result": {"gem": "5", "more": 1}})");
    EXPECT_EQ(DataModel::lastUserObject->level, 3u);
    EXPECT_EQ(DataModel::userObject->level, 4u);
    EXPECT_EQ(DataModel::userObject->honor, 0);
    EXPECT_EQ(DataModel::resultObject["gem"].toInt(), 5);
    EXPECT_NE(mainScreen.notes, "");

    const Ref<UserObject> player = DataModel::userObject;
    take(R"({"isMail": false, "isAchievement": 0, "zf_total": 0, "user_change": null})");
    take(R"({"user_change": []})");
    EXPECT_EQ(DataModel::userObject, player);
    EXPECT_TRUE(DataModel::gameUserObject->isMail);
    EXPECT_FALSE(DataModel::gameUserObject->can_task_record);
    EXPECT_EQ(DataModel::zf_total(), 60);
    EXPECT_EQ(DataModel::resultObject["gem"].toInt(), 0);

    DataModel::userObject = DataModel::lastUserObject = nullptr;
    DataModel::gameUserObject = nullptr;
    DataModel::setZf_total(0);
}

TEST(ResultController, keepsTheNewerPlayerWhenAReplyComesLate)
{
    const QuietStage stage;
    const struct {
        const char* late;
        unsigned gems;
    } cases[] = {{R"({"user_change": {"gem": 5, "timestamp": 3999999}})", 8},
        {R"({"user_change": {"gem": 5, "timestamp": "3999999"}})", 8},
        {R"({"user_change": {"gem": 5, "timestamp": 4000001}})", 5}, {R"({"user_change": {"gem": 5}})", 5}};
    for (const auto& [late, gems] : cases) {
        take(R"({"user_change": {"gem": 8, "timestamp": 4000000}})");
        const auto reply = make<ResultController>();
        reply->isOvertaken = true;
        reply->start(*parseJson(late));
        EXPECT_EQ(DataModel::userObject->gem(), gems) << late;
    }
    take(R"({"zf_total": 30})");
    const auto earlierPurchase = make<ResultController>();
    earlierPurchase->isOvertaken = true;
    earlierPurchase->start(*parseJson(R"({"zf_total": 10})"));
    EXPECT_EQ(DataModel::zf_total(), 30);
    DataModel::setZf_total(0);
    DataModel::userObject = DataModel::lastUserObject = nullptr;
    DataModel::subTime = 0;
}

TEST(ServerTime, IsSetByEachReplyThatNamesOne)
{
    const QuietStage stage;
    setWallTime(5'000'000);
    const struct {
        const char* reply;
        double time;
    } cases[] = {{R"({"user_change": {"id": 7, "timestamp": 4000000}})", 4'000'000},
        {R"({"lineup": {"timestamp": "4000600"}})", 4'000'600},
        {R"({"user_change": {"id": 7}, "lineup": []})", 4'000'600}, {R"({"lineup": {"timestamp": "0"}})", 4'000'600}};
    for (const auto& [reply, time] : cases) {
        take(reply);
        EXPECT_DOUBLE_EQ(serverTime(), time) << reply;
    }
    advanceClock(60);
    EXPECT_DOUBLE_EQ(serverTime(), 4'000'660);
    DataModel::userObject = DataModel::lastUserObject = nullptr;
    DataModel::subTime = 0;
}

// After a sleep the client may believe that it is still yesterday.
TEST(NewDay, BeginsBeforeWhatItsFirstReplyBringsIsCounted)
{
    const QuietStage stage;
    static int bought;
    atNewDay([] { bought = 0; });
    setWallTime(5'000'000);
    DataModel::gameUserObject = nullptr;
    take(R"({"user_change": {"id": 7, "timestamp": 4000000}})");
    DataModel::gameUserObject = make<GameUserObject>();
    bought = 3;
    take(R"({"user_change": {"id": 7, "timestamp": 4085999}})"); // a second before the server's midnight
    EXPECT_EQ(bought, 3);
    take(R"({"user_change": {"id": 7, "timestamp": 4086000}})");
    ++bought;
    advanceClock(1);
    lookAtDay();
    EXPECT_EQ(bought, 1);
    DataModel::gameUserObject = nullptr;
    DataModel::userObject = DataModel::lastUserObject = nullptr;
    DataModel::subTime = 0;
}

// Nothing ticks while the client sleeps: the points of that time come when it wakes.
TEST(Energy, ComesBackByTheServersTime)
{
    const QuietStage stage;
    DataModel::basic = *parseJson(R"({"maxEnergy": {"value": "100"}, "energyRecvTime": {"value": 600}})");
    const struct {
        int sinceLast, slept; // seconds
        int energy;
        unsigned minutes;
    } cases[] = {{100, 49, 97, 8}, {100, 499, 98, 10}, {100, 1160, 99, 9}, {100, 9000, 100, 10},
        {700, 0, 98, 10}, // a point was due when the record was written
        {-60, 1, 97, 11}};
    for (const auto& [sinceLast, slept, energy, minutes] : cases) {
        setWallTime(5'000'000);
        const Value player
            = Value::object({{"id", 7}, {"mp", 97}, {"timestamp", 4000000}, {"mp_recover_time", 4000000 - sinceLast}});
        DataModel::gameUserObject = nullptr;
        make<ResultController>()->start(Value::object({{"user_change", player}}));
        DataModel::gameUserObject = make<GameUserObject>();
        setWallTime(5'000'000 + slept);
        advanceClock(1);
        stepTimers();
        EXPECT_EQ(DataModel::userObject->mp, energy) << sinceLast << ", " << slept;
        EXPECT_EQ(GameUserObject::tokenNum(), minutes) << sinceLast << ", " << slept;
    }
    DataModel::gameUserObject = nullptr;
    DataModel::userObject = DataModel::lastUserObject = nullptr;
    DataModel::basic = {};
    DataModel::subTime = 0;
}
