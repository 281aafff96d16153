#include "heroes/FormWay.h"

#include "core/BagUtil.h"
#include "core/BusyCards.h"
#include "core/DataModel.h"
#include "core/Teams.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace {

Ref<CardObject> own(int id, const char* fields)
{
    Value record = parseJson(fields).value();
    record.set("id", id);
    record.set("card_id", 40021);
    BagUtil::putCardRecord(record);
    return DataModel::roleCardList[id].as<CardObject>();
}

// A hero who needs unevolved copies of himself to evolve, and evolved ones to break through.
class NextForm : public testing::Test {
protected:
    void SetUp() override
    {
        DataModel::reset();
        DataModel::cardList = parseJson(R"({"40021": {"id": 40021, "evoCardskin": [40021, 40021, 40021],
            "evoCard": [{}, {}, {"40021": 1}], "evoCondition": [{}, {}, {}],
            "breakCardskin": [40021, 40021], "breakNum": [{}, {"40021": 1}],
            "breakEvo": [{}, {"40021": 1}], "breakLevel": [{}, {}]}})")
                                  .value();
    }
    void TearDown() override
    {
        DataModel::reset();
        DataModel::cardList = Value::object();
        Teams::countTeams = Value::object();
    }
};

TEST_F(NextForm, UsesUpCopiesThatAreFreeAndOfTheRightForm)
{
    const struct {
        const char* copy;
        int forEvolution, forBreakthrough;
    } cases[] = {
        {R"({})", 1, 0},
        {R"({"evo_level": 1})", 0, 1},
        {R"({"evo_level": 1, "break_level": 1})", 0, 0},
        {R"({"break_level": 1})", 1, 0},
        {R"({"lock": true})", 0, 0},
        {R"({"equip_summon": [0, 3]})", 0, 0},
    };
    for (const auto& [copy, forEvolution, forBreakthrough] : cases) {
        const auto hero = own(1, R"({"evo_level": 1})");
        own(2, copy);
        const BusyCards busy;
        EXPECT_EQ(evolutions.getHeroCount(*hero, 40021, busy), forEvolution) << copy;
        EXPECT_EQ(breakthroughs.getHeroCount(*hero, 40021, busy), forBreakthrough) << copy;
    }

    const auto hero = own(1, R"({"evo_level": 1})");
    const auto copy = own(2, R"({})");
    Teams::countTeams = Value::object({{"2", Value::object({{"0", copy}})}});
    EXPECT_EQ(evolutions.getHeroCount(*hero, 40021, BusyCards()), 0);
    Teams::countTeams = Value::object();
    own(3, R"({"evo_level": 2, "group": [2]})");
    EXPECT_EQ(evolutions.getHeroCount(*hero, 40021, BusyCards()), 0);
}

} // namespace
