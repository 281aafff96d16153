#include "core/DataModel.h"
#include "growth/ResolveSyntheticPanel.h"
#include "unit/Json.h"

#include <gtest/gtest.h>

namespace {

struct SoulList : ResSyntheticChoosePanel {
    SoulList() : ResSyntheticChoosePanel(0) { }
    void build() override { } // its rows alone, without the screen
    using ResSyntheticChoosePanel::records;
};

// A row for each soul that a reply claimed used up all memory.
TEST(SoulList, HasAsManyOfAKindAsAPlayerCanLookThrough)
{
    DataModel::soulList = json(R"({"70101": {"id": 70101, "rank": 1}, "70102": {"id": 70102, "rank": 1}})");
    DataModel::roleSoulList = json(R"({"70101": 5000, "70102": 3})");
    EXPECT_EQ(make<SoulList>()->records().size(), 999u + 3u);
    DataModel::reset();
    DataModel::soulList = Value::object();
}

} // namespace
