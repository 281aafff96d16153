#include "beasts/BeastController.h"

#include "core/DataModel.h"
#include "core/records/BeastObject.h"
#include "unit/core/CommandTest.h"

namespace {

using Beasts = CommandTest;

// The server may say so by "false" instead of leaving the seals out.
TEST_F(Beasts, StayInTheirHeroesWhenASealOrAReleaseFails)
{
    BeastObject::takeSeals(json(R"({"sealData": {"7": {"beast": 3, "type": 1}}, "beastSeal": [3]})"));
    answer([] { make<BeastController>()->beastSealToNinja(4, "8", 0); }, R"({"bag_num": 5, "sealData": false})");
    EXPECT_TRUE(wasSent("beast/beastSeal")) << sent;
    EXPECT_EQ(BeastObject::getBeastStatus(7), 3);
    answer([] { make<BeastController>()->beastRemoveFromNinja(3, "7"); }, R"({"releaseData": false})");
    EXPECT_EQ(BeastObject::getBeastStatus(7), 3);
    DataModel::reset();
}

// Not every server sends the player's record along.
TEST_F(Beasts, FightAlongUntilTheyAreCalledBack)
{
    DataModel::userObject = make<UserObject>();
    answer([] { make<BeastController>()->upBeast("4"); }, "{}");
    EXPECT_EQ(DataModel::userObject->beastId, 4);
    answer([] { make<BeastController>()->downBeast(); }, "{}");
    EXPECT_EQ(DataModel::userObject->beastId, 0);
    DataModel::userObject = nullptr;
    DataModel::reset();
}

}
