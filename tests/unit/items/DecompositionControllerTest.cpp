#include "items/DecompositionController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "unit/core/CommandTest.h"

namespace {

using Iron = CommandTest;

// The server says no by an empty list.
TEST_F(Iron, IsSpentOnlyOnWhatHasCome)
{
    const auto buy = [] { make<DecompositionController>()->buyItem(3, 80); };
    BagUtil::addItems(json(R"({"2072000": 100})"));
    answer(buy, R"({"award": []})");
    EXPECT_TRUE(wasSent("decomposition/buyItem")) << sent;
    EXPECT_EQ(DecompositionController::iron(), 100);
    answer(buy, R"({"award": [{"id": 2011001, "item_id": 2011001, "num": 1}]})");
    EXPECT_EQ(DecompositionController::iron(), 20);
    DataModel::reset();
}

}
