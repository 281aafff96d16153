#include "social/MailController.h"

#include "core/DataModel.h"
#include "unit/core/CommandTest.h"

namespace {

using Mail = PlayersCommandTest;

TEST_F(Mail, BringsAwardsOfEveryKind)
{
    answer([] { make<MailController>()->getMail(4); }, R"({"award": {
        "bag_change": [{"id": 2000001, "item_id": 2000001, "num": 7}],
        "jewel_change": [[{"id": 1, "jewel_id": 800101}, {"id": 2, "jewel_id": 800101}], [{"id": 3, "jewel_id": 800201}]],
        "equip_change": [{"id": 4, "equip_id": 50101}],
        "card_change": [{"card": {"id": 5, "card_id": 40001}}],
        "summon_change": [{"id": 6}], "summonskill_change": [{"id": 7}]}})");
    const std::pair<const Value*, std::size_t> kinds[]
        = {{&DataModel::roleItemList, 1}, {&DataModel::roleJewelList, 3}, {&DataModel::roleEquipList, 1},
            {&DataModel::roleCardList, 1}, {&DataModel::rolesummonlist, 1}, {&DataModel::rolesummonskilllist, 1}};
    for (const auto& [records, count] : kinds)
        EXPECT_EQ(records->size(), count) << toJson(*records);

    answer([] { make<MailController>()->getMail(5); }, R"({"award": false, "award_detail": false})");
    EXPECT_EQ(stage.notes, "spinner; no spinner; "); // no "You received"

    answer([] { make<MailController>()->getMail(6); }, R"({"award": false, "award_detail": {"gold": 100}})");
    EXPECT_NE(stage.notes, "spinner; no spinner; "); // silver alone, which no bag holds
}

// An empty object is one, too: only a list without awards says that the mail can be deleted.
TEST_F(Mail, HasToBeAcceptedUnlessItListsNoAwards)
{
    EXPECT_FALSE(MailController::hasAwards(json(R"({"award": []})")));
    EXPECT_TRUE(MailController::hasAwards(json(R"({"award": {}})")));
}

}
