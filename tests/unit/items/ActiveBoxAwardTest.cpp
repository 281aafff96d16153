#include "items/ActiveBoxAward.h"

#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace {

std::string shown(const char* awards)
{
    std::string text;
    for (const auto& [id, count] : ActiveBoxAward::shownOf(*parseJson(awards)))
        text += id.text() + "x" + std::to_string(count) + " ";
    return text;
}

// There are ten places.
TEST(ActiveBoxAward, GivesEachThingAPlaceAsLongAsThereAreEnough)
{
    EXPECT_EQ(shown("[]"), "");
    EXPECT_EQ(
        shown(R"([{"id": 2010001, "count": 3}, {"id": 50201, "count": 1}])"), "2010001x1 2010001x1 2010001x1 50201x1 ");
    EXPECT_EQ(shown(R"([{"id": "gold", "count": 2000}, {"id": "gold", "count": 2000}])"), "goldx2000 goldx2000 ");
    EXPECT_EQ(shown(R"([{"id": 1, "count": 1}, {"id": 2, "count": 1}, {"id": 3, "count": 1}, {"id": 1, "count": 1},
                        {"id": 4, "count": 1}, {"id": 5, "count": 1}, {"id": 6, "count": 1}, {"id": 7, "count": 1},
                        {"id": 8, "count": 1}, {"id": 9, "count": 1}, {"id": 10, "count": 1}, {"id": 11, "count": 1}])"),
        "1x2 2x1 3x1 4x1 5x1 6x1 7x1 8x1 9x1 10x1 ");
}

}
