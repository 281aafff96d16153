#include "core/TeamScore.h"

#include "core/Bonds.h"
#include "core/DataModel.h"
#include "core/Formations.h"
#include "core/Teams.h"
#include "core/records/CardObject.h"
#include "unit/Json.h"

#include <gtest/gtest.h>

namespace {

class Team : public testing::Test {
protected:
    ~Team() override
    {
        endTeamLoan();
        DataModel::reset();
        Teams::countTeams = Value::object();
        DataModel::formation = DataModel::position = DataModel::formationlist = DataModel::fateList = {};
    }
    static Value own(int id, int hero)
    {
        const auto card = make<CardObject>(Value::object({{"id", id}, {"card_id", hero}, {"place", -1}}));
        DataModel::roleCardList.set(id, card);
        return card;
    }
};

TEST_F(Team, GainsByTierLevelAndRefinement)
{
    DataModel::formation = json(R"([{"addValue": [{}, {"hp": 60, "atk": 8, "skill_atk": 8, "magic_atk": 8}],
                                     "addRefine": {"3": {"3": "0.15"}}}])");
    DataModel::position = json(R"([{"id": 100001, "addValue": {"hp": [1000, 30, 60], "def": [0, 2]}},
                                    {"id": 200001, "addValue": {"hp": [0, 500]}}])"); // not open yet
    DataModel::formationlist = json(R"({
        "formation": [{"status": 1, "level": 1, "refine_level": [3, 0]}, {"status": 0}],
        "position": {"100001": {"hp": 7}, "200001": {"hp": 1}}})");
    Teams::countTeams = Value::object({{"1", Value::object({{"0", own(5, 40001)}})}});
    Teams::curTeam = 1;
    EXPECT_DOUBLE_EQ(zhenfaSource(), 394.5);
    EXPECT_DOUBLE_EQ(rankedFormationBonus(), 394);

    EXPECT_EQ(placeTotal(0, 0, "hp"), 370); // as the screen of one place adds
    EXPECT_EQ(refinementPercent(0, 0), 15);

    // A full tier is cut as a whole, an open one point by point.
    DataModel::formation = json(R"([{}])");
    DataModel::position = json(R"([{"id": 100001, "addValue": {"hp": [0, 2.5, 2.5]}}])");
    DataModel::formationlist = json(R"({"formation": [{"status": 1}], "position": {"100001": {"hp": "6"}}})");
    EXPECT_EQ(zhenfaSource(), 12 + 2);
    EXPECT_EQ(placeTotal(0, 0, "hp"), 15);
}

TEST_F(Team, HasTheStrongestHeroWhenItWasNeverSetUp)
{
    for (const int id : {5, 6, 7})
        own(id, 40001).set("level", id == 6 ? 30 : 20);
    DataModel::result2 = json(R"({"result2": "{\"1\": [[3, 5]], \"2\": []}"})");
    buildTeams();
    EXPECT_EQ(Teams::countTeams["1"]["3"]["id"].toInt(), 5);
    EXPECT_TRUE(Teams::countTeams["2"].empty());
    EXPECT_EQ(Teams::countTeams["3"]["0"]["id"].toInt(), 6);
}

TEST_F(Team, SavesItsPlacesAsNumbersAndTheOthersAsTexts)
{
    own(6, 40002);
    const Value save = teamSave(2, Value::object({{"4", own(5, 40001)}}));
    EXPECT_EQ(
        toJson(save["set_list"]) + toJson(save["set_List2"]) + toJson(save["unset_list"]), R"([[5,4]][[4,5]]["6"])");
}

TEST_F(Team, CompletesBondsOnlyWithAllHeroes)
{
    DataModel::fateList
        = json(R"([{"name": "both", "cards": ["40001", 40002]}, {"name": "more", "cards": [40001, 40003]},
                                   {"name": "nobody", "cards": []}, {"name": "one", "cards": [40002]}])");
    std::string found;
    for (const Value& bond : completeBonds(json(R"([{"card_id": "40002"}, {"card_id": 40001}])")))
        found += bond["name"].text() + " ";
    EXPECT_EQ(found, "both one ");
}

TEST_F(Team, IsTheLentOneUntilTheLoanEnds)
{
    const Value main = own(5, 40001), ranked = own(6, 40002);
    Teams::countTeams = Value::object({{"1", Value::object({{"2", main}})}});
    Teams::curTeam = 1;
    lendTeam(Value::object({{"4", ranked}}));
    EXPECT_EQ(main["place"].toInt(), -1);
    EXPECT_EQ(ranked["place"].toInt(), 4);
    endTeamLoan();
    EXPECT_EQ(main["place"].toInt(), 2);
    EXPECT_EQ(ranked["place"].toInt(), -1);
}

TEST(FightScore, IsWrittenWithoutTheTraceOfItsSum)
{
    EXPECT_EQ(scoreText(1016.4000000000001), "1016.4");
    EXPECT_EQ(scoreText(6492.48), "6492.48");
    EXPECT_EQ(scoreText(213), "213");
}

}
