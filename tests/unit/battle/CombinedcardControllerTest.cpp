#include "battle/CombinedcardController.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "unit/core/CommandTest.h"

namespace {

using FusionCards = CommandTest;

TEST_F(FusionCards, KeepTheirOwnThingsWhenTheirMembersChange)
{
    const auto card = make<CardObject>(parseJson(R"({"id": 5, "card_id": 42001, "group": [1, 2]})").value());
    card->sigilInfo[3] = 77;
    DataModel::roleCardList = Value::object({{"5", card}});
    const auto save = [] { make<CombinedcardController>()->saveGroup(Value::object({{"id", "5"}})); };
    answer(save, R"({"result": {"id": "5", "card_id": "42001", "level": 9, "group": [3, 2]}})");
    EXPECT_EQ(toJson(card->group), "[3,2]");
    EXPECT_EQ(card->level, 9);
    EXPECT_EQ(card->sigilInfo[3], 77);
    EXPECT_TRUE(DataModel::roleCardList[5].same(card));

    answer(save, "{}");
    EXPECT_EQ(toJson(card->group), "[3,2]");
    DataModel::reset();
}

} // namespace
