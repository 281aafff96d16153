#include "heroes/HeroStar.h"

#include <gtest/gtest.h>

namespace {

TEST(HeroStar, HasItsCornersFurtherOutForGreaterValues)
{
    EXPECT_EQ(HeroStar::distanceOf(0), 0);
    EXPECT_EQ(HeroStar::distanceOf(9), 0);
    EXPECT_EQ(HeroStar::distanceOf(-40), 0);
    EXPECT_EQ(HeroStar::distanceOf(Value()), 0);
    EXPECT_EQ(HeroStar::distanceOf(495), HeroStar::distanceOf(499));
    EXPECT_NEAR(HeroStar::distanceOf("500"), 61.4, 0.01);
    EXPECT_NEAR(HeroStar::distanceOf(5000), 92.1, 0.01);

    const HeroStar star(Value::object({{"intel", 500}, {"magic", 0}, {"ninja", 0}, {"body", 0}, {"energy", 500}}));
    EXPECT_NEAR(star.bounds().bottom(), 61.4, 0.01); // straight down
    EXPECT_NEAR(star.bounds().right(), 61.4 * 0.9511, 0.01);
    EXPECT_EQ(star.bounds().x, 0);
}

}
