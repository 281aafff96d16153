#include "core/BagUtil.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "unit/Json.h"

#include <gtest/gtest.h>

namespace {

class Rewards : public testing::Test {
protected:
    void SetUp() override
    {
        DataModel::reset();
        DataModel::userObject = make<UserObject>(json(R"({"id": 9})"));
        DataModel::itemList
            = json(R"({"2000001": {"id": 2000001, "name": "Rice", "rare": 2}, "2000002": {"name": "Tea"}})");
        DataModel::equipList = json(R"({"50101": {"id": 50101, "name": "Coat", "rare": 3}})");
        DataModel::jewelList = json(R"({"800101": {"id": 800101, "name": "Ruby", "jewel_use": 0}})");
        DataModel::cardList = json(R"({"40001": {"id": 40001, "name": "Ada", "evoCardskin": [40001, 46011]},
                                       "46011": {"name": "Ada II"}, "48011": {"name": "Ada in red"}})");
        DataModel::textTransform
            = json(R"({"10015": {"info": "Gems"}, "10016": {"info": "Silver"}, "10021": {"info": "You got"},
                                            "17065": {"info": "Heroes"}, "18092": {"info": "'s look"}})");
    }
    void TearDown() override
    {
        DataModel::reset();
        DataModel::userObject = nullptr;
    }
};

TEST_F(Rewards, EachFormPutsItsOwnRecords)
{
    const char* const rice = R"({"id": 2000001, "item_id": 2000001, "num": 7})";
    const char* const tea = R"({"id": 2000002, "item_id": 2000002, "num": 1})";
    const std::string both = std::string("[") + rice + "," + tea + "]",
                      wrapped = std::string("[[") + rice + "],[" + tea + "]]";
    const struct {
        RewardForm form;
        std::string records;
        std::size_t stacks;
    } cases[] = {
        {RewardForm::One, rice, 1},
        {RewardForm::First, both, 1},
        {RewardForm::List, both, 2},
        {RewardForm::Wrapped, wrapped, 2},
        {RewardForm::List, "[]", 0},
        {RewardForm::First, "[]", 0},
        {RewardForm::Wrapped, "[[]]", 0},
        {RewardForm::First, std::string(R"({"0": )") + rice + R"(, "index": 2})", 1},
    };
    for (const auto& [form, records, stacks] : cases) {
        DataModel::roleItemList = json(R"({})");
        BagUtil::put(json(records.c_str()), form, BagUtil::putItemRecord);
        EXPECT_EQ(DataModel::roleItemList.size(), stacks) << records;
        EXPECT_EQ(DataModel::roleItemList["2000001"]["num"].toInt(), stacks ? 7 : 0) << records;
    }
    BagUtil::put(json(rice), RewardForm::One, BagUtil::putItemRecord);
    BagUtil::addItems(json(R"({"2000001": 3})"));
    EXPECT_EQ(DataModel::roleItemList["2000001"]["num"].toInt(), 10);
    EXPECT_EQ(DataModel::roleItemList["2000001"]["rare"].toInt(), 2);
    BagUtil::addItems(json(R"({"2100001": 1})")); // materials have ids beyond those of other things
    BagUtil::consumeItems(json(R"({"2000001": 10, "2000002": 1, "2100001": 1, "50101": 1})"));
    EXPECT_TRUE(DataModel::roleItemList.empty());
}

TEST_F(Rewards, APieceKeepsWhatIsItsOwnAndItsWearer)
{
    // The ids of owned heroes and jewels may look like those of items and heroes.
    BagUtil::putGoodsRecord(json(R"({"id": 2000005, "card_id": 40001})"));
    const char* const piece
        = R"([{"id": 3, "equip_id": 50101, "juexing_level": 2, "jewel_id": [45007, 0, 0], "role_card_id": 2000005},
                                  {"id": 45007, "jewel_id": 800101, "jewel_use": true}, {"id": 60000}])";
    for (int i = 0; i < 2; ++i)
        BagUtil::put(json(piece), RewardForm::List, BagUtil::putGoodsRecord);
    const Value stored = DataModel::roleEquipList[3];
    EXPECT_EQ(stored["id"].toInt() * 100 + stored["juexing_level"].toInt() * 10 + stored["rare"].toInt(), 323);
    EXPECT_EQ(stored["jewel_id"][0].toInt(), 45007);
    EXPECT_TRUE(DataModel::roleJewelList[45007]["jewel_use"].truthy());

    const auto wearer = DataModel::roleCardList[2000005].as<CardObject>();
    ASSERT_EQ(wearer->equips.size(), 1u);
    EXPECT_EQ(Value(wearer->equips[0]).record(), stored.record());
    BagUtil::releaseEquipment(json("[3, 4]"));
    EXPECT_TRUE(wearer->equips.empty());
    EXPECT_EQ(stored["role_card_id"].toInt(), 0);
}

TEST_F(Rewards, TellWhatAnItemGave)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"({"awardRes": [{"id": "gem", "count": 5}]})", "You got\nGems x5"},
        {R"({"awardRes": [{"id": "gold", "count": "100"}, {"id": "gold", "count": 50}, {"id": 40001, "count": 1}]})",
            "You got\nSilver x150"},
        {R"({"card": [{"id": 40001, "num": 2, "evo": 1}, {"id": 40001, "num": 3, "evo": 0}]})", "Heroes\nAda II x4"},
        {R"({"jewel_awards": [{"id": 1, "jewel_id": 800101}]})", "Ruby"},
        {R"({"jewel_awards": [{"id": 1, "jewel_id": 800101}, {"id": 2, "jewel_id": 800101}]})", "Ruby x2"},
        {R"({"jewel_awards": [{"id": 1, "jewel_id": 800101}], "skin": [{"id": 40001, "special": [48011]}]})",
            "Ruby\nYou got\nAda in red's look"},
        {R"({"skin": [{"id": 40001, "special": [48011]}]})", "You got\nAda in red's look"},
        {R"({"item_awards": [], "skin": [], "awardRes": []})", ""}};
    for (const auto& [reply, text] : cases)
        EXPECT_EQ(BagUtil::takeItemAwards(json(reply)), text) << reply;
    EXPECT_EQ(DataModel::roleSkinSPList["40001"][0].toInt(), 48011);

    BagUtil::takeItemAwards(json(R"({"scroll_awards": [[100001, "2"], [100001, 1]]})"));
    EXPECT_EQ(DataModel::roleScrollPathList["100001"]["num"].toInt(), 3);
    EXPECT_EQ(DataModel::roleScrollPathList["100001"]["role_id"].toInt(), 9);
    EXPECT_EQ(BagUtil::awardText(json(R"({"gold": 3, "2000001": {"num": 2}, "nothing": 1})"), ":", "\n"),
        "Silver:3\nRice:2\n");
}

// The award of a sign-in tells nothing but the hero himself.
TEST_F(Rewards, AHeroWhoComesAloneHasTheSkillOfHisForm)
{
    DataModel::cardList = json(R"({"40001": {"id": 40001, "evoCardskin": [40001], "initskill": 61001}})");
    BagUtil::putGoodsRecord(json(R"({"id": 5, "card_id": 40001, "type": "card", "role_skill_id": 12})"));
    const Value skill = DataModel::roleSkillList[12];
    EXPECT_EQ(skill["skill_id"].toInt(), 61001);
    EXPECT_EQ(skill["level"].toInt(), 1);
    EXPECT_EQ(skill["role_card_id"].toInt(), 5); // whom it feeds
}

// What fights and chests bring is in the bag at once.
TEST_F(Rewards, LootIsKept)
{
    BagUtil::putCardRecord(json(R"({"id": 5, "card_id": 40001, "level": 1})"));
    BagUtil::takeFightResult(json(R"({"card_list": [{"id": 5, "exp": 30, "level": 2}],
        "bag_change": [{"id": 2000001, "item_id": 2000001, "num": 7}],
        "equip_change": [{"id": 3, "equip_id": 50101}], "card_change": [{"card": {"id": 6, "card_id": 40001}}]})"));
    EXPECT_EQ(DataModel::roleCardList[5]["level"].toInt(), 2);
    EXPECT_EQ(DataModel::roleItemList["2000001"]["num"].toInt(), 7);

    BagUtil::takeItemAwards(json(R"({"item_awards": [[{"id": 2000002, "item_id": 2000002, "num": 1}]],
        "jewel_awards": [{"id": 1, "jewel_id": 800101}], "equipment_awards": [{"id": 4, "equip_id": 50101}],
        "card_model": [{"card": {"id": 7, "card_id": 40001}}], "summon_model": [{"summon": {"id": 8}}]})"));
    const std::pair<const Value*, std::size_t> kinds[] = {{&DataModel::roleItemList, 2}, {&DataModel::roleEquipList, 2},
        {&DataModel::roleCardList, 3}, {&DataModel::roleJewelList, 1}, {&DataModel::rolesummonlist, 1}};
    for (const auto& [records, count] : kinds)
        EXPECT_EQ(records->size(), count) << toJson(*records);
}

} // namespace
