#include "growth/SigilGrowth.h"

#include "core/DataModel.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>

TEST(SigilGrowth, PassesALevelByMoreThanItNeedsUntilTheLastOne)
{
    const Value before = std::exchange(DataModel::sigilLvList,
        parseJson(R"({"310302": {"exp": 100}, "310303": {"exp": 150}, "310304": {"exp": 200}})").value());
    struct Case {
        int exp, level, rest, needed;
    };
    for (const auto& [exp, level, rest, needed] :
        {Case{40, 2, 40, 100}, {100, 2, 100, 100}, {180, 3, 80, 150}, {250, 3, 150, 150}, {9000, 4, 8750, 200}}) {
        const SigilGrowth growth = growSigil(3, 2, exp);
        EXPECT_EQ(growth.level, level) << exp;
        EXPECT_EQ(growth.exp, rest) << exp;
        EXPECT_EQ(growth.needed, needed) << exp;
    }
    EXPECT_EQ(growSigil(5, 1, 70).needed, 0); // a quality that nobody knows
    DataModel::sigilLvList = before;
}
