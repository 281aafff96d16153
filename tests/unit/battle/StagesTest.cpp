#include "battle/ActiveSecondPanel.h"
#include "battle/PlayerResult.h"
#include "battle/StageChain.h"
#include "core/DataModel.h"
#include "core/records/PointObject.h"
#include "engine/Clock.h"
#include "unit/Json.h"

#include <gtest/gtest.h>

namespace {

TEST(Stages, OpenOneAfterTheOther)
{
    DataModel::reset();
    DataModel::pointList
        = json(R"({"120101": {"id": 120101, "parent": 130001}, "120102": {"id": 120102, "parent": 130002}})");
    const StageChain& story = storyStages();
    PointObject::newsetPointId = 0;
    for (const char* id : {"120101", "", "0", "999999", "120102"})
        story.openNextStage(id);
    EXPECT_EQ(story.record(120101)["state"].toInt(), 2);
    EXPECT_EQ(story.record(120102)["state"].toInt(), 1);
    EXPECT_EQ(story.records->size(), 2u);
    EXPECT_EQ(story.newestArea(), 130002);
    story.record(120102).set("role_count", 1);
    story.openNextStage(120102); // named again, since a reply may have got lost
    EXPECT_EQ(story.record(120102)["role_count"].toInt(), 1);
    DataModel::reset();
}

TEST(Stages, CountTheTriesOfADay)
{
    const double hour = 3600;
    const Value stage = json(R"({"daynum": 3})");
    const auto fought = [&](double hoursAgo) {
        return Value::object({{"sptime", wallTime() - hoursAgo * hour}, {"role_count", 4}});
    };
    EXPECT_EQ(triesLeft(stage, {}, 1), 4);
    EXPECT_EQ(triesLeft(stage, fought(10), 1), 0);
    EXPECT_EQ(triesLeft(stage, fought(25), 1), 4);
}

TEST(Stages, TellWhenActivitiesOpen)
{
    DataModel::textTransform
        = json(R"({"17027": {"info": "Ends "}, "17028": {"info": "Starts "}, "17029": {"info": "h"},
                                        "17030": {"info": "m"}, "17031": {"info": "Long"}})");
    const struct {
        const char* windows;
        const char* text;
    } cases[] = {{"[[0, 5400]]", "Ends 1h"}, {"[[0, 3599]]", "Ends 59m"}, {"[[0, 108000]]", "Long"},
        {"[[-9, -1], [7200, 9000]]", "Starts 2h"}, {"[[-9, -1]]", "Long"}, {"[]", "Long"},
        {"[[0, 3000000000]]", "Long"}}; // for good
    for (const auto& [windows, text] : cases)
        EXPECT_EQ(countdownText(activityTime(json(windows), 0), 0), text) << windows;
}

// The level bar starts where the player stood, and ends where he stands.
TEST(LevelBar, GrowsByWhatWasGained)
{
    DataModel::levelList = json(
        R"({"1": {"needExp": 10}, "2": {"needExp": 20}, "3": {"needExp": 500}, "4": {}, "9": {"needExp": 100}})");
    const struct {
        int level, exp, gain;
        int before;
        double ratioBefore, ratioAfter;
    } cases[] = {{3, 50, 75, 1, 0.5, 0.1}, // across two levels
        {3, 50, 50, 3, 0, 0.1}, {3, 50, 0, 3, 0.1, 0.1}, {1, 5, 9, 1, 0, 0.9}, // more than he can have gained
        {4, 7, 3, 4, 1, 1}, // there is no next level
        {9, 130, 50, 9, 0.8, 1}}; // nor here, where experience still grows
    for (const auto& [level, exp, gain, before, ratioBefore, ratioAfter] : cases) {
        LevelGain bar(level, exp, gain);
        EXPECT_EQ(bar.level(), before) << exp << " with " << gain;
        EXPECT_DOUBLE_EQ(bar.ratio(), ratioBefore) << exp << " with " << gain;
        int steps = 0;
        for (; !bar.isDone() && steps < 1000; ++steps)
            bar.advance();
        EXPECT_EQ(bar.level(), level);
        EXPECT_DOUBLE_EQ(bar.ratio(), ratioAfter) << exp << " with " << gain;
        EXPECT_LE(steps, 320);
    }
}

} // namespace
