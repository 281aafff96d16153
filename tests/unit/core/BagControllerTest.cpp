#include "core/BagController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Locks.h"
#include "core/records/CardObject.h"
#include "core/records/SigilObject.h"
#include "unit/core/CommandTest.h"

namespace {

class Bag : public CommandTest {
protected:
    Bag()
    {
        DataModel::reset();
        DataModel::userObject = make<UserObject>();
        DataModel::itemList
            = json(R"({"2000001": {"id": 2000001, "need": {"2000002": 2}}, "2000002": {"id": 2000002}})");
        DataModel::scrollList = json(R"({"62001": {"id": 62001, "name": "Wet Ink"}})");
        DataModel::soulList = json(R"({"7": {"id": 7}, "8": {"id": 8}})");
        DataModel::jewelList = json(R"({"800101": {"id": 800101}})");
        DataModel::textTransform = json(R"({"10020": {"info": "Learned"}})");
    }
    ~Bag() override
    {
        DataModel::reset();
        DataModel::userObject = nullptr;
    }

    // The stacks that are left of two kinds, after a reply to a command.
    std::string stacks(const Value& held, const char* reply, void (BagController::*command)(const Value&))
    {
        DataModel::roleItemList = Value::object();
        BagUtil::addItems(held);
        answer([&] { (make<BagController>().get()->*command)(Value::object({{"item_id", 2000001}})); }, reply);
        return DataModel::roleItemList["2000001"]["num"].text() + ","
            + DataModel::roleItemList["2000002"]["num"].text();
    }
};

TEST_F(Bag, UsesUpWhatEachCommandCosts)
{
    const struct {
        void (BagController::*command)(const Value&);
        const char *held, *reply, *left;
    } cases[] = {
        {&BagController::useItem, R"({"2000001": 5, "2000002": 6})", R"({"useCount": 3})", "2,"},
        {&BagController::useItem, R"({"2000001": 5, "2000002": 6})", "{}", "5,6"},
        {&BagController::openBox, R"({"2000001": 4})", R"({"useCount": 10})", ","},
        {&BagController::useSelectBoxItem, R"({"2000001": 2, "2000002": 6})", R"({"useCount": 1})", "1,6"},
        {&BagController::useSelectBoxItem, R"({"2000001": 2})", "{}", "2,"},
        {&BagController::learnSkill, R"({"2000001": 3, "2000002": 3})", R"({"useCount": 2})", "1,1"},
    };
    for (const auto& [command, held, reply, left] : cases)
        EXPECT_EQ(stacks(json(held), reply, command), left) << held << reply;

    // A chest's jewel is there at once, and only its own screen tells of it.
    stacks(json("{}"), R"({"useCount": 1, "jewel_awards": [{"id": 4, "jewel_id": 800101}]})", &BagController::openBox);
    EXPECT_EQ(DataModel::roleJewelList["4"]["jewel_id"].toInt(), 800101);
    EXPECT_EQ(stage.notes.find("box"), std::string::npos);

    stacks(json("{}"), R"({"skill": {"id": 62001, "lv": 1}})", &BagController::learnSkill);
    EXPECT_EQ(DataModel::roleScrollList["62001"]["lv"].toInt(), 1);
    EXPECT_NE(stage.notes.find("box 1 Learned\nWet Ink"), std::string::npos) << stage.notes;
    EXPECT_EQ(screen.notes, "changed roleScrollList; ");
}

TEST_F(Bag, PaysForWhatItCombines)
{
    DataModel::equipList = json(R"({"50702": {"id": 50702, "needCombineItem": {"2000001": 2}}})");
    const std::pair<const char*, const char*> cases[] = {
        {R"({"equip_change": [{"id": 3, "equip_id": 50702}], "needItem": {"2000001": 3}})", "2"},
        {R"({"equip_change": [{"id": 4, "equip_id": 50702}]})", "3"}, // the recipe counts
        {R"({"equip_change": [{"id": 5, "equip_id": 50702}], "needItem": []})", "3"},
        {R"({"equip_change": false})", "5"}, // nothing was made
        {"[]", "5"},
    };
    for (const auto& [reply, left] : cases) {
        DataModel::roleItemList = Value::object();
        BagUtil::addItems(json(R"({"2000001": 5})"));
        answer([] { make<BagController>()->combineItem(json(R"({"id": "50702"})")); }, reply);
        EXPECT_EQ(DataModel::roleItemList["2000001"]["num"].text(), left) << reply;
    }
}

TEST_F(Bag, SellsWhatWasChosen)
{
    const std::pair<const char*, Value*> tables[]
        = {{"card", &DataModel::roleCardList}, {"item", &DataModel::roleItemList},
            {"summon", &DataModel::rolesummonlist}, {"equip", &DataModel::roleEquipList}};
    DataModel::rolesummonskilllist = json(R"({"2": {"id": 2}, "7": {"id": 7}})");
    for (const auto& [type, table] : tables) {
        if (std::string_view(type) == "card")
            for (const int id : {1, 2})
                table->set(id, make<CardObject>(Value::object({{"id", id}})));
        else
            *table = json(R"({"1": {"id": 1, "summon_skill_id": 2}, "2": {"id": 2, "summon_skill_id": 7}})");
        Value chosen = Value::list({2});
        answer(
            [&, type = type] {
                make<BagController>()->groupSell(Value::object({{"item_ids", chosen}, {"type", type}}));
                chosen.clear(); // the screen empties its list at once
            },
            "{}");
        EXPECT_EQ(table->keys(), std::vector<std::string>{"1"}) << type;
    }
    EXPECT_EQ(DataModel::rolesummonskilllist.keys(), std::vector<std::string>{"2"}); // that of the other summon
}

TEST_F(Bag, WearsMergesAndWinsSouls)
{
    const auto souls = [] { return toJson(DataModel::roleSoulList); };
    DataModel::roleSoulList = json(R"({"7": 3})");
    answer([] { make<BagController>()->resolve(json(R"({"soul_id": [7, 7], "rank": 2})")); },
        R"({"soul_id": 8, "soul_count": "1"})");
    EXPECT_EQ(souls(), R"({"7":1,"8":1})");

    const auto wear
        = [] { make<BagController>()->soulChange(json(R"({"card_id": 5, "soul_id": 7, "soul_index": 0})")); };
    answer(wear, "{}");
    EXPECT_EQ(souls(), R"({"7":1,"8":1})");
    answer(wear, R"({"result": {"id": 7, "atk": 3}, "info": {"id": 5, "fire": {"0": {"id": 7, "atk": 3}}}})");
    EXPECT_EQ(souls(), R"({"7":null,"8":1})");
    EXPECT_EQ(DataModel::roleSoulInfoList["5"]["fire"]["0"]["atk"].toInt(), 3);

    DataModel::roleCardList.set(5, make<CardObject>(json(R"({"id": 5})")));
    BagUtil::putEquipRecord(json(R"({"id": 3, "role_card_id": 5, "use_flg": 1})"));
    const auto dissolve = [] { make<BagController>()->resolveCard(json(R"({"card_id": "5"})")); };
    answer(dissolve, "{}");
    EXPECT_EQ(DataModel::roleCardList.size(), 1u);
    answer(dissolve, R"({"soul_id": 8, "soul_count": 2, "ret_equips": [3]})");
    EXPECT_TRUE(DataModel::roleCardList.empty());
    EXPECT_EQ(DataModel::roleEquipList["3"]["role_card_id"].toInt(), 0);
    EXPECT_EQ(souls(), R"({"7":null,"8":3})");
}

TEST_F(Bag, LocksWhoIsNamedInTheReply)
{
    DataModel::roleCardList.set(5, make<CardObject>(json(R"({"id": 5})")));
    DataModel::rolesummonlist = json(R"({"5": {"lock": 1}})");
    answer([] { cardLock(5); }, R"({"card_ret": {"id": 5, "lock": 1}})");
    EXPECT_TRUE(DataModel::roleCardList["5"]["lock"].truthy());
    answer([] { summonLock(5); }, R"({"card_ret": {"id": "5", "lock": 0}})");
    EXPECT_FALSE(DataModel::rolesummonlist["5"]["lock"].truthy());
    EXPECT_EQ(screen.notes, "changed rolesummonlist; ");
}

// A mount tells who wears which piece now, and nothing else of it.
TEST_F(Bag, AMountedPieceTakesThePlaceOfTheOther)
{
    for (const int id : {5, 6})
        DataModel::roleCardList.set(id, make<CardObject>(Value::object({{"id", id}})));
    BagUtil::putEquipRecord(json(R"({"id": 1, "level": 9, "role_card_id": 5, "use_flg": 1})"));
    BagUtil::putEquipRecord(json(R"({"id": 2, "level": 7, "role_card_id": 6, "use_flg": 1})"));
    const Value reply = json(R"({"mount": {"id": 2, "role_card_id": "5", "use_flg": 1},
                                 "unmount": [{"id": 1, "role_card_id": 0, "use_flg": 0}, {"id": 99}]})");
    BagUtil::put(reply["mount"], RewardForm::One, BagUtil::putEquipWearer);
    BagUtil::put(reply["unmount"], RewardForm::List, BagUtil::putEquipWearer);
    const auto worn = [](int hero) {
        std::string levels;
        for (const auto& piece : DataModel::roleCardList[hero].as<CardObject>()->equips)
            levels += std::to_string(piece->level) + ' ';
        return levels;
    };
    EXPECT_EQ(worn(5), "7 ");
    EXPECT_EQ(worn(6), "");
    EXPECT_EQ(DataModel::roleEquipList["1"]["use_flg"].toInt(), 0);

    CardObject::updateCard(json(R"({"card": {"id": 5, "evo_level": 2}})")); // he grows, and keeps it on
    EXPECT_EQ(worn(5), "7 ");
}

TEST_F(Bag, ASigilIsStoredByItsOwnId)
{
    DataModel::sigilList
        = json(R"({"301": {"id": 301, "quality": 3, "type": "atk", "value": {"atk": 12}, "upValue": {"atk": 2.5}}})");
    DataModel::textTransform = json(
        R"({"18002": {"info": "blue"}, "18005": {"info": "white"}, "17000": {"info": "Attack"}, "17014": {"info": "Mind"},
            "10138": {"info": "?"}})");
    SigilObject::updateSigil({});
    for (const char* record :
        {R"({"id": 1, "sigil_id": 301, "level": 1})", R"({"id": 1, "sigil_id": 301, "level": 4, "role_card_id": "0"})",
            R"({"id": 2, "sigil_id": 301, "role_card_id": "5"})", R"({"id": 3, "sigil_id": 301, "role_card_id": ""})"})
        SigilObject::updateSigil(json(record));
    EXPECT_EQ(DataModel::roleSigilList.size(), 3u);
    EXPECT_EQ(DataModel::roleSigilList["1"]["level"].toInt(), 4);
    EXPECT_EQ(SigilObject::getAllIdleSigil().size(), 2u);
    const auto sigil = DataModel::roleSigilList["1"].as<SigilObject>();
    EXPECT_EQ(sigil->getAddValueByLv(0), 12);
    EXPECT_EQ(sigil->getAddValueByLv(11), 34.5);
    EXPECT_EQ(SigilObject::getColorByQuality(sigil->quality()), 0x33CCFFu);
    EXPECT_EQ(SigilObject::getChineseByQuality(3) + SigilObject::getChineseByQuality(6), "bluewhite");
    const auto name = SigilObject::getPropNameByStr;
    EXPECT_EQ(name("atk") + name("intel") + name("luck"), "AttackMind?");
}

} // namespace
