#include "arena/WorldBossPanel.h"
#include "core/TextTransformUtils.h"

#include <gtest/gtest.h>

namespace {

TEST(WorldBossPanel, WritesDamageAndRank)
{
    EXPECT_EQ(WorldBossPanel::rankText(7, 0), "8:");
    EXPECT_EQ(WorldBossPanel::rankText(7, 5), "7:");

    const std::string unit = getText(10181);
    EXPECT_EQ(WorldBossTopView::damageText(9999), "0");
    EXPECT_EQ(WorldBossTopView::damageText(25000), "2" + unit);
}

TEST(TextTransformUtils, ShortensFiguresOfCompetitions)
{
    const struct {
        unsigned number, mostInThousands;
        const char* text;
    } cases[] = {{10000, 999999, "10000"}, {10001, 999999, "10K"}, {999999, 999999, "999K"}, {2345678, 999999, "2M"},
        {5000000, 10000000, "5000K"}, {10000000, 10000000, "10000K"}, {20000000, 10000000, "20M"}};
    for (const auto& [number, mostInThousands, text] : cases)
        EXPECT_EQ(shortNumber(number, mostInThousands), text);
}

}
