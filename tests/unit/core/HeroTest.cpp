#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/LevelWalk.h"
#include "core/TeamScore.h"
#include "core/Teams.h"
#include "core/records/BeastObject.h"
#include "core/records/CardObject.h"
#include "core/records/JewelObject.h"
#include "core/records/ReinforcementObject.h"
#include "core/records/ScrollObject.h"
#include "core/records/SigilObject.h"
#include "core/records/SummonObject.h"
#include "unit/Json.h"

#include <gtest/gtest.h>

namespace {

// Two heroes who know each other, and nothing else that could add to their values.
class Hero : public testing::Test {
protected:
    Hero()
    {
        DataModel::reset();
        Teams::countTeams = Value::object();
        DataModel::cardList = json(R"({
            "40001": {"id": 40001, "name": "Fu", "body": 15, "nn": 10, "magic": 0, "intel": 7, "hp": 100, "upHp": [2.5, 4],
                      "evoCardskin": [40001, 46011], "breakCardskin": [40001, 47011], "heroRank": 2,
                      "evoChange": {"0": {"body": 0}, "1": {"hp": 20, "body": 5}, "2": {"hp": 1000}}, "intel": 7},
            "40002": {"id": 40002, "name": "Ren", "body": 100, "hp": 50, "upHp": [0], "evoCardskin": [40002],
                      "reinforce": {"40001": {"atk": 0.1}}},
            "46011": {"id": 46011, "name": "Fu the Tall", "heroRank": 4},
            "47011": {"id": 47011, "name": "Fu Unbound", "heroRank": 5}})");
        DataModel::fateList = json(R"([{"cards": [40001, 40002], "effect": {"atk": 7}}])");
    }
    static Ref<CardObject> own(const char* row)
    {
        const auto card = make<CardObject>(json(row));
        DataModel::roleCardList.set(card->id, card);
        return card;
    }
    static void fight(std::initializer_list<Ref<CardObject>> team)
    {
        Value places = Value::object();
        for (const auto& card : team)
            places.set(static_cast<int>(places.size()), card);
        Teams::countTeams.set(Teams::curTeam, places);
    }
};

TEST_F(Hero, KeepsTheServersRoundingPoints)
{
    const auto fu = own(R"({"id": 5, "card_id": 40001, "place": -1, "level": 82})");
    EXPECT_EQ(fu->getNormalAtk(), 122); // 15 x 8.2 is a hair below 123
    EXPECT_EQ(fu->getHp(), 100 + 205);
    EXPECT_EQ(fu->getHit(), 7);
    fu->level = 3;
    fu->fosters->body_atk = -5;
    EXPECT_EQ(fu->getNormalDef(), 2);
    EXPECT_EQ(fu->changeByLevel("hp", 5), 5);
    EXPECT_EQ(fu->level, 3);
}

TEST_F(Hero, GrowsAndTakesTheNameOfHisForm)
{
    const auto fu = own(R"({"id": 5, "card_id": 40001, "place": 0, "evo_level": 1})");
    EXPECT_EQ(fu->id, 5);
    EXPECT_EQ(fu->name, "Fu the Tall");
    EXPECT_EQ(fu->rare(), 4);
    EXPECT_EQ(fu->getHp(), 100 + 4 + 20);
    EXPECT_EQ(fu->getBaseAtk(), 20);
    EXPECT_EQ(own(R"({"id": 6, "card_id": 40001, "evo_level": 1, "break_level": 1})")->name, "Fu Unbound");
}

TEST_F(Hero, IsTheSameOnceWonAndAfterTheNextSignIn)
{
    DataModel::cardList.set("48011", json(R"({"evoChange": {"0": {"body": 3}}})"));
    DataModel::cardList.set("48012", json(R"({"evoChange": {"0": {"body": 4}}})"));
    DataModel::roleSkinSPList = json(R"({"40001": [48011]})"); // a special look counts for each of his cards
    CardObject::updateCard(json(R"({"card": {"id": 5, "card_id": 40001, "evo_level": 1}})"));
    const auto fu = DataModel::roleCardList[5].as<CardObject>();
    EXPECT_EQ(fu->name, "Fu the Tall");
    EXPECT_EQ(fu->getBaseAtk(), 20 + 3);
    BagUtil::setSpecialSkins(json(R"([{"id": 40001, "special": [48011, 48012]}])")); // a new one counts at once
    EXPECT_EQ(fu->getBaseAtk(), 20 + 4);
}

TEST_F(Hero, GainsFromBondsAndSupportOnlyInTheTeam)
{
    const auto fu = own(R"({"id": 5, "card_id": 40001, "place": 0, "level": 10})");
    const auto ren = own(R"({"id": 6, "card_id": 40002, "place": 1, "level": 10})");
    const int alone = fu->getNormalAtk();
    EXPECT_EQ(alone, 15);
    fight({fu, ren});
    EXPECT_EQ(fu->getNormalAtk(), alone + 7);

    const auto behind = own(R"({"id": 7, "card_id": 40002, "place": -1, "level": 10})");
    const auto place = make<ReinforcementObject>();
    place->card = behind;
    DataModel::reinforcement.set(1, place);
    EXPECT_EQ(fu->getNormalAtk(), alone + 7 + 10); // a tenth of his 100

    // A member of a fusion card fights within it: support, but no bonds.
    const auto fusion = own(R"({"id": 8, "card_id": 42001, "place": 0, "group": [5]})");
    fu->place = -1;
    fight({fusion, ren});
    EXPECT_TRUE(fu->inTeam());
    EXPECT_EQ(fu->getNormalAtk(), alone + 10);
    behind->deleteCard(); // fed to another one
    EXPECT_EQ(fu->getNormalAtk(), alone);
}

TEST_F(Hero, ReadsTheScrollOfHisCommander)
{
    DataModel::skillList = json(R"({"62101": {"commander": 1, "stateUp": {"atk": 20}, "stateLv": {"atk": 5}},
                                    "62102": {"stateUp": {"atk": 100}}})");
    for (const char* scroll : {R"({"id": 62101, "lv": 1})", R"({"id": 62102, "lv": 1})"})
        DataModel::roleScrollList.set(json(scroll)["id"].text(), make<ScrollObject>(json(scroll)));
    const auto fu = own(R"({"id": 5, "card_id": 40001, "place": -1, "level": 10})");
    const auto place = make<ReinforcementObject>(json(R"({"type": "commander"})"));
    DataModel::reinforcement.set(0, place);
    const auto gainWith = [&](int scroll) {
        place->card = own(R"({"id": 6, "card_id": 40002})");
        Value(place->card).set("role_PassiveSkill_id", scroll);
        return fu->getNormalAtk() - 15;
    };
    EXPECT_EQ(gainWith(62101), 20);
    EXPECT_EQ(gainWith(62102), 0); // that one is for himself
    DataModel::skillList = Value::object();
}

TEST_F(Hero, LendsAFusionCardHisScoreButNotHisBonds)
{
    DataModel::basic = json(R"({"mod_atk": {"value": 1}})");
    DataModel::fateCardList = json(R"({"42001": {"upPercent": 1.5}})");
    DataModel::fateList = json(R"([{"cards": [42001, 40002], "effect": {"atk": 7}}])");
    DataModel::beast = json(R"({"3": {"buffStart": {"atk": 10}}})");
    DataModel::levelList = json(R"({"1": {"beastExp": 100}})");
    DataModel::roleBeastList.set("3", make<BeastObject>("3", 0));
    DataModel::userObject = make<UserObject>(json(R"({"beastId": 3})"));
    const auto fu = own(R"({"id": 5, "card_id": 40001, "place": -1, "level": 10})");
    const auto ren = own(R"({"id": 6, "card_id": 40002, "place": -1, "level": 10})");
    const auto other = own(R"({"id": 7, "card_id": 40002, "place": 1, "level": 10})");
    const auto fusion = own(R"({"id": 8, "card_id": 42001, "place": 0, "group": [5, 6]})");
    fight({fusion});
    EXPECT_EQ(getTeamFightScroce(), (15 + 10 + 100 + 10) / 2.0 * 1.5); // with the beast along

    fight({fusion, other});
    EXPECT_EQ(fusion->getNormalAtk(), 10 + 7);
    ren->place = 1;
    fight({fusion, ren});
    EXPECT_EQ(fusion->getNormalAtk(), 10);
    const int himself = 100 + 10 + 7; // he brings the beast, and the bond is his
    EXPECT_EQ(getTeamFightScroce(), (15 + 10 + himself) / 2.0 * 1.5 + himself);
    DataModel::fateCardList = Value::object();
}

TEST_F(Hero, WearsEquipmentWithJewelsAndSigils)
{
    DataModel::basic
        = json(R"({"refineUp": {"value": "[5, 10, 15]"}, "OpenJewel": {"value": 1}, "mod_atk": {"value": "0.5"}})");
    DataModel::equipList = json(R"({"50101": {"prop": {"atk": 100}, "propRate": {"atk": 10}, "breakId": 1,
                                              "character": [40001], "propPlus": {"atk": 30}}})");
    DataModel::equipBreakList = json(R"({"1": {"prop": [{}, {"atk": 20}]}})");
    DataModel::jewelList = json(R"({"800001": {"prop": {"atk": 4.9}}})");
    DataModel::roleJewelList.set(9, make<JewelObject>(json(R"({"id": 9, "jewel_id": 800001})")));
    DataModel::sigilList = json(R"({"310001": {"type": "atk", "value": {"atk": 2.5}, "upValue": {"atk": 1}}})");
    DataModel::roleSigilList.set(
        3, make<SigilObject>(json(R"({"id": 3, "sigil_id": 310001, "level": 3, "role_card_id": 5})")));

    const auto piece = make<EquipObject>(json(
        R"({"equip_id": 50101, "level": 5, "juexing_level": 1, "refine_level": 3, "jewel_id": [9, 0, 0], "role_card_id": 5})"));
    EXPECT_EQ(piece->getAttribute("atk"), 195);
    EXPECT_EQ(piece->getAttribute("atk", 40001), 225);

    const auto fu = own(R"({"id": 5, "card_id": 40001, "place": -1, "level": 10})");
    fu->equips = {piece};
    fu->equipSigil(3, 7);
    fu->upValueBySigil();
    EXPECT_EQ(fu->getNormalAtk(), 15 + 225 + 4 + 4); // 4.5 of the sigil, cut with the sum
    EXPECT_EQ(fu->getFightScorce(), fu->getNormalAtk() * 0.5);

    // He keeps all that when he grows, and leaves it to the others when he goes.
    CardObject::updateCard(json(R"({"card": {"id": 5, "card_id": 40001, "place": -1, "level": 10}})"));
    const auto grown = DataModel::roleCardList[5].as<CardObject>();
    EXPECT_EQ(grown->getNormalAtk(), fu->getNormalAtk());
    grown->deleteCard();
    EXPECT_EQ(piece->role_card_id, 0);
    EXPECT_EQ(SigilObject::getAllIdleSigil().size(), 1u);
}

TEST_F(Hero, GainsFromSummonsAndSealedBeasts)
{
    DataModel::summonlist = json(R"({"1": {"sell": 30,
        "summonInit": {"1": {"atk": 100, "def": 2}}, "summonUp": {"1": {"atk": 10, "def": 1}},
        "summonEvoChange": {"0": {"atk": 20, "def": 1.2}, "1": {"atk": 30, "def": 1.7}},
        "summonBreakChange": {"1": {"atk": 5.5, "def": 6.1}}, "summonStarChange": {"2": {"atk": 3}},
        "summonCharacterProp": {"40001": {"atk": 0.1}}}})");
    DataModel::rolesummonlist.set(2,
        make<SummonObject>(json(
            R"({"id": 2, "summon_id": 1, "level": 5, "summon_evo_level": 1, "summon_break_level": 1, "summon_star_level": 4})")));
    DataModel::beast = json(R"({"3": {"buffStart": {"atk": 10}, "buffGrow": {"atk": 1.5},
                                      "ninjaSP": [[40002], [40001]], "blood": [[10004], [10005]]}})");
    DataModel::levelList = json(R"({"1": {"beastExp": 100}, "2": {"beastExp": 200}, "3": {"beastExp": 300}})");
    DataModel::basic = json(R"({"sealCost": {"value": "[[1, 1, 0.5], [1, 1, 1]]"}})");
    DataModel::roleBeastList.set("3", make<BeastObject>("3", 9999)); // beyond the table: its last level
    DataModel::beastContainer = json(R"({"5": {"beast": 3, "type": 0}})");

    const auto fu = own(R"({"id": 5, "card_id": 40001, "place": -1, "level": 0, "equip_summon": [2, 0]})");
    EXPECT_EQ(fu->getNormalAtk(), 239 + 18); // 10 + 2 levels of 1, half more, rounded up
    EXPECT_EQ(DataModel::rolesummonlist[2].as<SummonObject>()->getsummonvalue("def"), 15); // a hair below 16
    EXPECT_EQ(DataModel::rolesummonlist[2].as<SummonObject>()->sell_price(), 5 * 30); // for each level
    const auto beast = make<BeastObject>("3", 9999);
    EXPECT_EQ(beast->expPro(), 1);
    EXPECT_EQ(beast->getBloodByNinja(40001)[1][0].toInt(), 10005); // it brings bloodlines to those whom it likes
    EXPECT_TRUE(beast->getBloodByNinja(40003).isNull());
}

TEST(Growth, ReachesALevelWithExactlyWhatTheOneBeforeNeeds)
{
    const Value rows = json(R"({"1": {"exp": 100}, "2": {"exp": 200}, "3": {"exp": 300}})");
    const struct {
        int exp, level, rest;
    } cases[] = {{0, 1, 0}, {99, 1, 99}, {100, 2, 0}, {250, 2, 150}, {300, 3, 0}};
    for (const auto& [exp, level, rest] : cases) {
        const LevelWalk walk = walkLevels(rows, "exp", exp);
        EXPECT_EQ(walk.level, level) << exp;
        EXPECT_EQ(walk.rest, rest) << exp;
    }
}

// Each counts as a whole number, but what is below one is not nothing. Too large ones wrap.
TEST(Growth, StartsFromTheNumbersOfTheTables)
{
    const struct {
        double start, growth;
        int level;
        int summon, equip, beast;
    } cases[] = {{100, 10, 5, 150, 150, 140}, {100, 0.5, 5, 100, 100, 100}, {0.5, 10, 5, 50, 50, 40},
        {100, 0, 5, 0, 100, 100}, {0, 10, 5, 0, 0, 0}, {2e9, 1e9, 2, -294967296, -294967296, -1294967296}};
    for (const auto& [first, more, level, summon, equip, beast] : cases) {
        const Value start = Value::object({{"atk", first}}), growth = Value::object({{"atk", more}});
        EXPECT_EQ((SummonObject::Given{start, growth, level, {}, {}, {}, 0, {}}["atk"]), summon)
            << first << ' ' << more;
        EXPECT_EQ((EquipObject::Given{start, growth, level, {}, 1, {}}["atk"]), equip) << first << ' ' << more;
        EXPECT_EQ((GrowingGains{start, growth, level}["atk"]), beast) << first << ' ' << more;
    }
}

TEST(Guild, AddsTheGainsOfItsLevelsFromTheFirstOn)
{
    DataModel::familyList = json(R"({"1": {"exp": 1, "getProp": {"atk": 0.1}}, "2": {"exp": 1, "getProp": {"atk": 0.2}},
                                     "3": {"getProp": {"atk": 0.3}}})");
    const auto guild = make<FamilyObject>(json(R"({"exp": 9})"));
    EXPECT_EQ(guild->getAtrBaseNum("atk"), 0.1 + 0.2 + 0.3); // the other way round it is 0.6
    DataModel::familyList = {};
}

TEST_F(Hero, HasAPlaceForEachPillBeforeHeHasEatenOne)
{
    DataModel::basic = json(R"({"pill_set": {"value": "[2, 3, 5]"}})");
    const auto fu = own(R"({"id": 5, "card_id": 40001})");
    EXPECT_EQ(fu->pillModel->id, 5);
    for (const char* attribute : {"ninja", "body", "magic", "intel", "energy"}) {
        const auto rows = fu->pillModel->getPillArray(attribute);
        ASSERT_EQ(rows.size(), 6u);
        EXPECT_EQ(rows[5].size(), 8u);
        EXPECT_TRUE(rows[5][0].isCanClick);
        EXPECT_FALSE(rows[5][1].isCanClick);
        EXPECT_EQ(fu->pillModel->getValueByAttr(attribute), 0);
    }
    // From the seventh quality on they are worth more.
    fu->pillModel->ninja = json("[1, 0, 0, 0, 0, 0, 1]");
    EXPECT_EQ(fu->pillModel->getValueByAttr("ninja"), 3 * 3 + 9 * 5);
}

} // namespace
