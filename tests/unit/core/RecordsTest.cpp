#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "core/records/ItemObject.h"
#include "core/records/ScrollObject.h"
#include "core/records/TaskRecordObject.h"
#include "unit/Json.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

namespace {

TEST(Records, TakeColumnsByNameAndType)
{
    const auto item
        = make<ItemObject>(json(R"({"id": "7", "num": 3.9, "isChoose": "0", "unknown": 1, "sell_price": 5})"));
    Value row(item), rows = Value::list({row, json(R"({"id": 8})"), Value::object({{"id", -1}})});
    EXPECT_EQ(row["num"].toInt(), 3);
    EXPECT_FALSE(item->isChoose); // a flag of the server, whose "0" says no
    EXPECT_TRUE(row["unknown"].isNull());
    EXPECT_EQ(rows[0]["id"].toInt() + rows[1]["id"].toInt() + rows[2]["id"].toInt(), 14);
    row.set("isChoose", "1");
    EXPECT_TRUE(item->isChoose);

    DataModel::roleItemList = Value::object({{"7", row}});
    ItemObject::reduceNum(7, 2);
    EXPECT_EQ(item->num, 1);
    ItemObject::reduceNum(7);
    EXPECT_TRUE(DataModel::roleItemList.empty());
}

// Screens add to levels, multiply them and go through all below them; that of a player once froze a question.
TEST(Records, TakeNoLevelBeyondReason)
{
    const Value row = json(R"({"level": 2147483647, "lv": "2147483647", "evo_level": 2147483647, "exp": 2147483647,
        "refine_level": -2147483648, "refine_count": 1500, "gold": 4300000000})");
    const auto hero = make<CardObject>(row);
    const auto player = make<UserObject>(row);
    const auto piece = make<EquipObject>(row);
    EXPECT_EQ(hero->level, 999);
    EXPECT_EQ(hero->evo_level, 999);
    EXPECT_EQ(make<ScrollObject>(row)->level(), 999);
    EXPECT_EQ(player->level, 999);
    EXPECT_EQ(piece->refine_level, -999);
    Value(piece).set("level", 2147483647);
    EXPECT_EQ(piece->level, 999);

    EXPECT_EQ(player->exp, 2147483647);
    EXPECT_EQ(piece->refine_count, 1500);
    EXPECT_EQ(player->gold(), 4300000000);
    EXPECT_EQ(shortNumber(player->gold()), "4300M");
}

TEST(Records, KnowWhatAnIdNames)
{
    const std::pair<Value, ObjectKind> kinds[] = {{"40001", ObjectKind::Card}, {50101, ObjectKind::Equip},
        {109000, ObjectKind::ScrollPiece}, {110000, ObjectKind::None}, {800001, ObjectKind::Jewel},
        {2079999, ObjectKind::Item}, {2100000, ObjectKind::None}, {"gem", ObjectKind::Gem}, {999999, ObjectKind::None},
        {"lineup_point", ObjectKind::LineupPoint}};
    for (const auto& [id, kind] : kinds)
        EXPECT_EQ(kindOfId(id), kind) << id.text();
    EXPECT_EQ(kindOfId(2100000, true), ObjectKind::Item);
}

TEST(Records, WalkGuildLevelsToTheLastRow)
{
    DataModel::familyList = json(R"({"1": {"exp": 100, "getProp": {"atk": 1}}, "2": {"exp": 200, "getProp": {"atk": 2}},
                                     "3": {"exp": 400}})");
    const auto guild = make<FamilyObject>(json(R"({"exp": 100, "founder": "12", "manager": {"1": 3}})"));
    EXPECT_EQ(guild->getFamilyLeveInfo(), "0/200");
    EXPECT_EQ(guild->getAtrBaseNum("atk"), 3);
    EXPECT_EQ(FamilyObject::getFamilyLeve(100000), 3);
    EXPECT_EQ(guild->getManagers()[1].toInt(), 12);
    EXPECT_EQ(guild->getManagers().size(), 2u);
}

TEST(Records, KnowWhenAGoalIsReached)
{
    DataModel::taskList = json(R"({"1": {"action": "level", "num": 10}, "2": {"action": "arena_rank", "num": 10},
                                   "3": {"action": "zf_total", "num": 60}})");
    const struct {
        const char* record;
        int paid, state;
        unsigned progress;
    } cases[] = {{R"({"task_id": 1, "num": 9, "state": 1})", 0, 0, 9}, {R"({"task_id": 1, "num": 10})", 0, 1, 10},
        {R"({"task_id": 2, "num": 10})", 0, 1, 10},
        {R"({"task_id": 2, "num": 11})", 0, 0, 11}, // the smaller the better
        {R"({"task_id": 3})", 59, 0, 59}, {R"({"task_id": 3})", 60, 1, 60}}; // whatever the server knows of it
    for (const auto& [record, paid, state, progress] : cases) {
        DataModel::setZf_total(paid);
        const auto goal = make<TaskRecordObject>(json(record));
        EXPECT_EQ(goal->state, state) << record << paid;
        EXPECT_EQ(goal->num, progress) << record << paid;
    }
    DataModel::setZf_total(0);
    DataModel::taskList = {};
}

// A hero keeps what he wears.
TEST(Records, TakeNoWornPieceForAnother)
{
    DataModel::equipList = json(R"({"50102": {"needItem": {"50101": 1}}})");
    DataModel::roleEquipList = json(R"({"1": {"equip_id": 50101, "role_card_id": 5}})");
    const auto piece = make<EquipObject>(json(R"({"equip_id": 50102})"));
    EXPECT_FALSE(piece->checkCanSmelt());
    DataModel::roleEquipList = json(R"({"1": {"equip_id": 50101, "role_card_id": 0}})");
    EXPECT_TRUE(piece->checkCanSmelt());
    DataModel::equipList = {};
    DataModel::reset();
}

TEST(Records, PayForAScrollWithItsOwnFragmentsFirst)
{
    DataModel::basic = json(R"({"god_path_id": {"value": 109000}})");
    DataModel::scrollList = json(R"({"62001": {"need": {"100001": 2, "100002": 2}}})");
    DataModel::roleScrollPathList
        = json(R"({"100001": {"num": 3}, "100002": {"num": 1}, "109000": {"num": 4}})"); // the last is universal
    EXPECT_EQ(ScrollObject::lvUpScrollLack(62001), 1); // a surplus of others doesn't help
    EXPECT_TRUE(ScrollObject::canLvupScroll(62001));
    ScrollObject::deductScrollPathById(62001);
    std::string left;
    for (const Value& fragment : DataModel::roleScrollPathList.items())
        left += fragment["num"].text() + ' ';
    EXPECT_EQ(left, "1 0 3 ");
    DataModel::basic = DataModel::scrollList = {};
    DataModel::reset();
}

TEST(Texts, FillInTheirValues)
{
    DataModel::textTransform = json(R"({"1": {"info": "%lv% of %name%"}, "2": {"info": "100% or %lv%"},
                                        "10000": {"info": "closed"}})");
    const Value values = Value::object({{"lv", "%name%"}});
    EXPECT_EQ(getText(1), "%lv% of %name%");
    EXPECT_EQ(getText(1, values), "%name% of 0");
    EXPECT_EQ(getText(2, values), "1000lv%");
    EXPECT_EQ(getText(77), "closed");
    EXPECT_EQ(TimeFormat::getTimerString(360061), "100:01:01");
}

TEST(Player, ReachesHisLimits)
{
    QuietStage stage;
    DataModel::reset();
    DataModel::textTransform = json(R"({"10000": {"info": "closed"}})");
    DataModel::basic
        = json(R"({"initTeam": {"value": "[1, 10, 20, 30, 40, 50]"}, "initBagCount": {"value": "[0, 0.1, 5]"},
                                "initCardCount": {"value": "[1, 0, 2]"}, "maxEnergy": {"value": 100}})");
    DataModel::vipList
        = json(R"({"0": {"id": 0, "totleZF": 0, "friends": [5, 1, 12]}, "1": {"id": 1, "totleZF": 60}})");
    const auto player
        = make<UserObject>(json(R"({"id": 3, "level": 15, "gold": "120", "bagCount": 1, "cardCount": 1})"));
    EXPECT_EQ(player->teamCount(), 2);
    EXPECT_EQ(player->getBagCount(), 2);
    EXPECT_EQ(player->gold(), 120u);
    EXPECT_EQ(player->getFriendsCount(), 12);
    EXPECT_FALSE(player->reachOpenLv(0));
    EXPECT_TRUE(player->reachOpenLv(15));
    EXPECT_FALSE(player->reachOpenLv(16));
    DataModel::setZf_total(60);
    EXPECT_EQ(player->vip(), 1);
    EXPECT_EQ(player->nextVip().level, 1); // there is no higher one
    DataModel::setZf_total(0);

    // What is used up or worn takes no place, and a full bag says how to get more room while it can grow.
    DataModel::roleItemList = json(R"({"1": {"num": 1}, "2": {"num": 0}})");
    DataModel::roleEquipList = json(R"({"1": {"use_flg": 1}})");
    EXPECT_FALSE(player->isBeyondBagLimit());
    DataModel::roleItemList.set("3", json(R"({"num": 1})"));
    EXPECT_TRUE(player->isBeyondBagLimit());
    EXPECT_TRUE(player->isBeyondCardLimit(2));
    EXPECT_FALSE(player->isBeyondTeamLimit(json("[7]")));
    EXPECT_TRUE(player->isBeyondTeamLimit(json("[7, 8]")));
    EXPECT_EQ(stage.notes, "box 3 closed; box 1 closed; box 1 closed; ");
}

} // namespace
