#include "core/DataModel.h"
#include "engine/data/Json.h"
#include "heroes/HeroBookInfoPanel.h"
#include "heroes/HeroHandBook.h"

#include <gtest/gtest.h>

namespace {

std::vector<int> idsOf(const std::vector<Value>& rows)
{
    std::vector<int> ids;
    for (const Value& row : rows)
        ids.push_back(row["id"].toInt());
    return ids;
}

class HeroBook : public testing::Test {
protected:
    void TearDown() override { DataModel::cardList = DataModel::fateList = Value::object(); }
};

TEST_F(HeroBook, ListsEachHeroOnceWithHisFormsBehindHim)
{
    DataModel::cardList = parseJson(R"({
        "40003": {"id": 40003, "isBook": 1, "evoCardskin": [40003, 46031, 46032, 49999]},
        "40001": {"id": 40001, "isBook": 1, "evoCardskin": [40001, 40009]},
        "40002": {"id": 40002, "isBook": 0},
        "40009": {"id": 40009, "isBook": 1, "evoCardskin": [40009]},
        "46031": {"id": 46031, "isBook": 0}, "46032": {"id": 46032, "isBook": 1}})")
                              .value();
    EXPECT_EQ(idsOf(HeroHandBook::heroes()), (std::vector{40001, 40009, 40003, 46032}));
}

TEST_F(HeroBook, TellsTheBondsOfAHeroInAllHisForms)
{
    DataModel::cardList = parseJson(R"({"40001": {"evoCardskin": [40001, 46011]},
        "40002": {"evoCardskin": [40002]}, "46011": {"evoCardskin": [46011]}})")
                              .value();
    DataModel::fateList = parseJson(R"([{"id": 1, "cards": [40002, 40001]}, {"id": 2, "cards": [40002, 49999]},
        {"id": 3}, {"id": 4, "cards": [46011, 40001]}])")
                              .value();
    EXPECT_EQ(idsOf(HeroBookInfoPanel::bondsOf(46011)), (std::vector{1, 4}));
    EXPECT_EQ(idsOf(HeroBookInfoPanel::bondsOf("40002")), (std::vector{1, 2}));
    EXPECT_TRUE(HeroBookInfoPanel::bondsOf(42001).empty());
}

} // namespace
