#include "core/BusyCards.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Teams.h"
#include "core/records/CardObject.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace {

class OwnedHeroes : public testing::Test {
protected:
    void SetUp() override
    {
        DataModel::reset();
        DataModel::fateCardList = Value::object({{"42001", Value::object({{"id", 42001}, {"upPercent", 1.5}})}});
    }
    void TearDown() override
    {
        DataModel::reset();
        DataModel::fateCardList = Value::object();
        Teams::countTeams = Value::object();
    }
    static Value own(int id, const char* fields)
    {
        Value record = parseJson(fields).value();
        record.set("id", id);
        BagUtil::putCardRecord(record);
        return DataModel::roleCardList[id];
    }
};

TEST_F(OwnedHeroes, AreFreeUnlessSomethingNeedsThem)
{
    const struct {
        int id;
        const char* fields;
        bool isFree;
    } cases[] = {
        {1, R"({"card_id": 40001})", true}, {2, R"({"card_id": 40001, "lock": true})", false},
        {3, R"({"card_id": 40001})", false}, // in team 2
        {4, R"({"card_id": 40001})", false}, // in a fusion card
        {5, R"({"card_id": 42001, "group": [4, 77]})", false}, // that card itself
        {6, R"({"card_id": 40001, "equip_summon": [0, 9]})", false},
        {7, R"({"card_id": 40001, "equip_summon": [0, 0]})", true},
        {8, R"({"card_id": 3})", true}, // a kind with the number of a busy card
        {9, R"({"card_id": 40001})", true}, // supports
    };
    for (const auto& [id, fields, isFree] : cases)
        own(id, fields);
    Teams::countTeams = Value::object({{"2", Value::object({{"0", DataModel::roleCardList[3]}})}});
    DataModel::reinforcement = Value::object({{"1", Value::object({{"card", DataModel::roleCardList[9]}})}});

    const BusyCards busy;
    for (const auto& [id, fields, isFree] : cases)
        EXPECT_EQ(busy.isFree(DataModel::roleCardList[id]), isFree) << id;
    EXPECT_TRUE(busy.supports("9"));
    EXPECT_FALSE(busy.supports(1));
}

TEST_F(OwnedHeroes, StandInTheTeamOnlyWhenItHasThem)
{
    const Value first = own(1, R"({"card_id": 40001, "level": 3})");
    Teams::curTeam = 1;
    Teams::countTeams = Value::object({{"1", Value::object({{"4", first}})}});
    EXPECT_EQ(own(2, R"({"card_id": 40001})")["place"].toInt(), -1);

    const Value renewed = own(1, R"({"card_id": 40001, "level": 4})"); // a reply brings him anew
    EXPECT_EQ(renewed["place"].toInt(), 4);
    EXPECT_TRUE(Teams::current()[4].same(renewed));
    BagUtil::putCardUpdate(parseJson(R"({"card": {"id": 1, "card_id": 40001, "level": 5}})").value());
    EXPECT_EQ(Teams::current()[4]["level"].toInt(), 5);
}

TEST_F(OwnedHeroes, ShareTheirMeanWithTheirFusionCard)
{
    own(1, R"({"card_id": 40001, "level": 200})");
    own(2, R"({"card_id": 40001, "level": 250})");
    own(3, R"({"card_id": 40001, "level": 301})");
    const auto level = [](const Value& card) {
        return static_cast<int>(shownValue(card, [](const CardObject& hero) { return hero.level; }));
    };
    EXPECT_EQ(level(own(4, R"({"card_id": 42001, "group": [1, 2, 3]})")), 375);
    EXPECT_EQ(level(own(5, R"({"card_id": 42001, "group": []})")), 0);
    EXPECT_EQ(level(DataModel::roleCardList[3]), 301);
}

} // namespace
