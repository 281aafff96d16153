#include "arena/ArenaController.h"
#include "arena/MineController.h"
#include "arena/WorldwarController.h"
#include "core/DataModel.h"
#include "core/ServerTime.h"
#include "unit/core/CommandTest.h"

namespace {

class Competitions : public PlayersCommandTest {
protected:
    ~Competitions() override { WorldwarController::clear(); }
};

TEST_F(Competitions, PutIntoTheBagWhatTheyBring)
{
    const auto owned = [](const char* item) { return DataModel::roleItemList[item]["num"].toInt(); };
    answer([] { make<ArenaController>()->getEquipArena(5); },
        R"({"bag_change": [{"id": 2041001, "item_id": 2041001, "num": 3}]})");
    EXPECT_EQ(owned("2041001"), 3);

    answer([] { make<WorldwarController>()->fightStatr("C"); }, R"({"res": 1,
        "awardKey": {"bag_change": [{"id": 2041002, "item_id": 2041002, "num": 5}]},
        "award": {"bag_change": [{"id": 2046001, "item_id": 2046001, "num": 2}]}})");
    EXPECT_EQ(owned("2041002"), 0) << "first the fight is shown";
    const auto end = stage.next; // a copy: the box that it shows replaces it
    end();
    EXPECT_EQ(owned("2041002"), 5);
    EXPECT_EQ(owned("2046001"), 2);

    answer([] { make<AcrossMineController>()->enterAcrossMine(); },
        R"({"state": 0, "item_awards": [[{"id": 2070300, "item_id": 2070300, "num": 40}]]})");
    EXPECT_EQ(owned("2070300"), 40) << "for a spot of the season that is over";
}

TEST_F(Competitions, KeepAWaitThatAReplyDoesNotMention)
{
    double& ends = DataModel::gameUserObject->mineWaitEnds;
    answer([] { make<MineController>()->getAward(); }, R"({"count": 2, "cd": 90})");
    EXPECT_NEAR(ends, serverTime() + 90, 5);
    const double before = ends;
    answer([] { make<MineController>()->getAward(); }, R"({"count": 2})");
    EXPECT_EQ(ends, before);
}

}
