#include "battle/PlayerData.h"
#include "battle/PlayerCard.h"
#include "core/DataModel.h"
#include "core/records/ReinforcementObject.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>

// A hero won drops from his own opponent form; spent items are no loot; a replay drops the same again.
TEST(PlayerData, GivesEachDyingOpponentHisLootAlsoInAReplay)
{
    GameAssetManager manager{1};
    const Ref<PlayerData> data = make<PlayerData>();
    data->setData(*parseJson(R"({"isOrd": true, "result": {"bag_change": [{}, {}, {}], "costItemCount": 1,
        "equip_change": [{}], "card_change": [{"card": {"card_id": 40024}}]}})"));
    const auto dies = [&](int card, bool isEnemy = true) {
        const auto loot = data->judgeLoot(*make<PlayerCard>(Value::object({{"card_id", card}}), isEnemy));
        return !loot ? std::string("none")
                     : std::string("coins") + (loot->hasBox ? " box" : "") + (loot->hasSoul ? " soul" : "");
    };
    for (int playback = 0; playback < 2; ++playback) {
        EXPECT_EQ(dies(40024, false), "none");
        EXPECT_EQ(dies(43024), "coins box soul");
        EXPECT_EQ(dies(43024), "coins box");
        EXPECT_EQ(dies(43024), "coins");
        data->initTurn();
    }
}

// The tower counts the turns of a fight, also of one that was skipped.
TEST(PlayerData, KnowsTheLastTurn)
{
    GameAssetManager manager{1};
    const Ref<PlayerData> data = make<PlayerData>();
    EXPECT_EQ(data->lastTurn(), 0);
    data->setData(*parseJson(R"({"turn": [{"turn": 1}, {"type": 1}, {"turn": "12"}, {"type": 0}]})"));
    EXPECT_EQ(data->lastTurn(), 12);
}

// A skill of the leader shows his face: each side has its own, and an old record that of its time.
TEST(PlayerData, KnowsWhoLeadsTheSupportersOfEachSide)
{
    GameAssetManager manager{1};
    DataModel::roleCardList = *parseJson(R"({"7": {"card_id": 40032}})");
    ReinforcementObject::take(0, "commander", 7);
    const struct {
        const char *record, *own, *foe;
    } cases[] = {
        {"{}", "40032", ""},
        {R"({"roleReinfCommander": {"card": {"card_id": 40006}}, "decReinfCommander": {"card": {"card_id": 40020}}})",
            "40006", "40020"},
    };
    for (const auto& [record, own, foe] : cases) {
        const Ref<PlayerData> data = make<PlayerData>();
        data->setData(*parseJson(record));
        EXPECT_EQ(data->commander(true), own) << record;
        EXPECT_EQ(data->commander(false), foe) << record;
    }
    DataModel::reset();
}
