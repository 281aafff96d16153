#include "lineup/PvpFormPanel.h"
#include "core/DataModel.h"
#include "lineup/PvpForm.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

namespace {

// Who can be challenged, by rank, when the list shows these ranks. The player is on the first server.
std::string opponents(int own, std::initializer_list<int> ranks)
{
    PvpForm::roleLineup = Value::object({{"rank", own}});
    PvpForm::rankListForm = Value::list();
    for (const int rank : ranks) {
        const int role = rank == own ? DataModel::userObject->id : 900 + rank;
        PvpForm::rankListForm.push(Value::object({{"rank", rank}, {"role_id", role}, {"server", "s1"}}));
    }
    std::string shown;
    for (const Value& row : PvpFormPanel::opponents())
        shown += row["rank"].text() + " ";
    PvpForm::clear();
    return shown;
}

TEST(PvpFormPanel, OffersTheRightRivals)
{
    const QuietStage stage;
    DataModel::userObject = make<UserObject>(Value::object({{"id", 7}, {"role_id", 7}}));
    EXPECT_EQ(opponents(2, {0, 1, 2, 3, 4, 5, 6}), "0 1 3 4 5 "); // of six others the last one goes
    EXPECT_EQ(opponents(2, {0, 1, 2, 3, 4, 5}), "0 1 3 4 5 ");
    EXPECT_EQ(opponents(10, {0, 1, 2, 8, 9, 10}), "8 9 10 "); // with him, but without a button
    EXPECT_EQ(opponents(10, {0, 1}), "");

    const auto isPlayer = [](int role, const char* server) {
        return PvpFormPanel::isPlayer(Value::object({{"role_id", role}, {"server", server}}));
    };
    EXPECT_TRUE(isPlayer(7, "s1"));
    EXPECT_FALSE(isPlayer(8, "s1"));
    EXPECT_FALSE(isPlayer(7, "s10"));
    EXPECT_FALSE(isPlayer(7, ""));
}

}
