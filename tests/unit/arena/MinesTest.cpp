#include "arena/AcrossMineRankPanel.h"
#include "arena/BracketsExplainPanel.h"
#include "arena/MineDataPanel.h"
#include "core/DataModel.h"

#include <gtest/gtest.h>

namespace {

class Mines : public testing::Test {
protected:
    Mines()
    {
        const auto say = [](int id, const char* info) {
            DataModel::textTransform.set(std::to_string(id), Value::object({{"info", info}}));
        };
        DataModel::textTransform = Value::object();
        say(10188, ".");
        say(19113, "You are in ");
        say(19114, "Leagues");
        say(19115, "League %num%");
        say(19116, "Share ");
        say(19117, "Score ");
    }
    ~Mines() override { DataModel::textTransform = {}; }
};

}

TEST_F(Mines, ProtectNewHoldersOnly)
{
    const Value copper = Value::object({{"collect", "1800"}, {"protect", 300}});
    EXPECT_TRUE(MineDataPanel::isProtected(copper, 1501));
    EXPECT_FALSE(MineDataPanel::isProtected(copper, 1500));
}

TEST_F(Mines, KnowNeighboursByTheWholeNumberOfTheirServer)
{
    const struct {
        const char* holder;
        int ownServer;
        bool isNeighbour;
    } cases[] = {{"990004_s1", 1, true}, {"990004_s12", 1, false}, {"990004_s12", 12, true}, {"990004_s1", 12, false},
        {"_", 1, false}, {"", 1, false}};
    for (const auto& [holder, ownServer, isNeighbour] : cases)
        EXPECT_EQ(AcrossMineView::isNeighbour(holder, ownServer), isNeighbour) << holder << ", " << ownServer;
}

TEST_F(Mines, PayOreSlipsByLeague)
{
    DataModel::serversList = Value::list({Value::object({{"path", "s1"}, {"rare", "r1"}}),
        Value::object({{"path", "s2"}, {"rare", "r2"}}), Value::object({{"path", "s3"}, {"rare", "r3"}})});
    DataModel::acrossmineAwardList = Value::object({{"1", Value::object({{"r1", 5}, {"r2", 4}})}});
    EXPECT_EQ(AcrossMineDataPanel::oreSlips(1, "s1").toInt(), 5);
    EXPECT_EQ(AcrossMineDataPanel::oreSlips(1, "s2").toInt(), 4);
    EXPECT_TRUE(AcrossMineDataPanel::oreSlips(1, "s3").isNull()) << "a league without a column";
    EXPECT_TRUE(AcrossMineDataPanel::oreSlips(1, "s9").isNull()) << "an unknown server";
    DataModel::serversList = DataModel::acrossmineAwardList = {};
}

TEST_F(Mines, TellSharesInWholePercent)
{
    EXPECT_EQ(AcrossMineRankView::scoreText(0.29), "Share 29%");
    EXPECT_EQ(AcrossMineRankView::scoreText(0), "Share 0%");
    EXPECT_EQ(AcrossMineRankView::scoreText(1), "Score 1");
    EXPECT_EQ(AcrossMineRankView::scoreText(4800.9), "Score 4800");
    EXPECT_EQ(AcrossMineRankView::scoreText(3e9), "Score 3000000000");
}

TEST_F(Mines, RankServersThenGuildsThenPlayers)
{
    const auto row = [](const char* name, int value) { return Value::object({{"name", name}, {"value", value}}); };
    const Value servers = Value::list({row("a", 30), row("b", 90)});
    const Value info = Value::object({{"totalServerRank", Value::object({{"serverRank", servers}, {"total", 0}})},
        {"curServerRank", Value::object({{"serverRank", servers}, {"total", 120}})},
        {"curFamilyRank", Value::list({row("c", 5), row("d", 50)})}, {"curPersonRank", Value::list({row("e", 7)})}});
    const auto told = [](const std::vector<Value>& rows) {
        std::string text;
        for (const Value& row : rows)
            text += row["type"].text() + row["rank"].text() + row["name"].text() + row["value"].text() + " ";
        return text;
    };
    EXPECT_EQ(told(AcrossMineClosedPanel::lastWeek(info)), "server1b0.75 server2a0.25 family1d50 family2c5 person1e7 ");
    EXPECT_EQ(told(AcrossMineClosedPanel::allTime(info)), "b0 a0 ") << "of nothing, nobody has a share";
}

TEST_F(Mines, ListLeaguesWithoutGaps)
{
    Value leagues = Value::object({{"rare", "r2"},
        {"raresInfo",
            Value::object({{"r1", Value::list({1, 4, "0", 5})}, {"r2", Value::list({2})}, {"r4", Value::list({7})}})}});
    const std::string list = "Leagues\nLeague 1:  1.  4.  \nLeague 2:  2.  \n";
    EXPECT_EQ(BracketsExplainPanel::text(leagues), list + "You are in League 2");
    leagues.remove("rare");
    EXPECT_EQ(BracketsExplainPanel::text(leagues), list);
}
