#include "social/FamilyController.h"

#include "core/DataModel.h"
#include "unit/core/CommandTest.h"

namespace {

class GuildCommands : public CommandTest {
protected:
    GuildCommands()
    {
        DataModel::reset();
        DataModel::userObject = make<UserObject>();
    }
    ~GuildCommands() override
    {
        DataModel::reset();
        DataModel::userObject = nullptr;
    }
};

TEST_F(GuildCommands, TakesOreAndBringsGoods)
{
    answer([] { make<FamilyController>()->Devote(FamilyController::Gift::Ore, 0); },
        R"({"bag_change": [{"id": 2073001, "item_id": 2073001, "num": 7}], "family": {"id": 1, "exp": 5}})");
    EXPECT_EQ(DataModel::roleItemList["2073001"]["num"].toInt(), 7);
    ASSERT_TRUE(DataModel::familyObject);
    EXPECT_EQ(DataModel::familyObject->exp, 5u);

    answer([] { make<FamilyController>()->buyItemUseDevote(1); }, R"({"bag_change": [
        {"id": 2041001, "item_id": 2041001, "num": 3}, {"id": 2041002, "item_id": 2041002, "num": 1}]})");
    EXPECT_EQ(DataModel::roleItemList["2041001"]["num"].toInt(), 3);
    EXPECT_EQ(DataModel::roleItemList.size(), 3u);
}

}
