#include "arena/ArenaPanel.h"
#include "core/DataModel.h"

#include <gtest/gtest.h>

namespace {

// The places, counted from 1, that somebody on this place can challenge, of the first twenty.
std::string rivalsOf(int place)
{
    std::string rivals;
    for (int other = 1; other <= 20; ++other)
        if (ArenaView::canChallenge(place - 1, other - 1))
            rivals += std::to_string(other) + " ";
    return rivals;
}

TEST(ArenaPanel, OffersRivalsByPlace)
{
    EXPECT_EQ(rivalsOf(10), "1 2 3 4 5 6 7 8 9 11 12 13 14 15 16 17 18 19 20 ");
    EXPECT_EQ(rivalsOf(11), "6 7 8 9 10 ");
    EXPECT_EQ(rivalsOf(16), "11 12 13 14 15 ");
    EXPECT_EQ(rivalsOf(17), "11 12 13 14 15 16 ");
}

TEST(ArenaPanel, KnowsWhatAPlaceEarns)
{
    const Value before = DataModel::basic;
    DataModel::basic = Value::object({{"arena_awards",
        Value::object({{"value", "[[1,500,0,9000,0],[2,400,10,8000,100],[11,300,0,6000,0],[101,0,0,0,0]]"}})}});
    const auto award = [](int place) {
        const ArenaPanel::Award award = ArenaPanel::awardOf(place - 1);
        return std::pair(award.points, award.coins);
    };
    EXPECT_EQ(award(1), std::pair(500, 9000));
    EXPECT_EQ(award(5), std::pair(370, 7700));
    EXPECT_EQ(award(100), std::pair(300, 6000));
    EXPECT_EQ(award(200), std::pair(0, 0)); // below the table
    DataModel::basic = before;
}

}
