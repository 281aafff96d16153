#include "items/EquipController.h"

#include "core/DataModel.h"
#include "unit/core/CommandTest.h"

namespace {

using Equipment = CommandTest;

TEST_F(Equipment, IsSoldWhenThePlayerHasAgreed)
{
    DataModel::roleEquipList = json(R"({"1": {"id": 1}, "2": {"id": 2}})");
    make<EquipController>()->sell(json(R"({"id": 2})"));
    EXPECT_TRUE(stage.notes.starts_with("box 0 ")) << stage.notes;
    EXPECT_EQ(httpWaiting(), 0);

    answer(stage.next, "{}");
    EXPECT_TRUE(wasSent("equipment/sell")) << sent;
    EXPECT_EQ(DataModel::roleEquipList.keys(), std::vector<std::string>{"1"});
    EXPECT_EQ(screen.notes, "changed roleEquipList; ");
    DataModel::reset();
}

}
