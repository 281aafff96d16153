#include "items/EquipStrengthPanel.h"

#include <gtest/gtest.h>

namespace {

TEST(EquipStrengthPanel, KnowsWhatEachLevelCosts)
{
    EXPECT_EQ(EquipStrengthPanel::silverFor(0, 2), 100);
    EXPECT_EQ(EquipStrengthPanel::silverFor(15, 2), 7163);
    EXPECT_EQ(EquipStrengthPanel::silverFor(80, 3), 35108671); // beyond 32 bits on the way
    EXPECT_EQ(EquipStrengthPanel::silverUpTo(40, 15, 2) / 1000, 5400);
    EXPECT_EQ(EquipStrengthPanel::silverUpTo(40, 40, 2), 0);
    EXPECT_EQ(EquipStrengthPanel::gemsFor(15, 40, 2), 8);
    EXPECT_EQ(EquipStrengthPanel::gemsFor(40, 40, 2), 10);
    EXPECT_EQ(EquipStrengthPanel::gemsFor(42, 40, 2), 30);
}

}
