#include "battle/PlayerViewer.h"
#include "core/BattleSpeed.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/Worker.h"
#include "engine/data/Json.h"
#include "engine/display/Screen.h"
#include "engine/platform/Settings.h"
#include "toolkit/GameJuggler.h"
#include "unit/battle/RandomBattle.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

#include <thread>

namespace {

constexpr double Patience = 300;        // seconds of battle

// Plays battles without pictures, with the clock turned by hand.
class Battle : public testing::Test {
protected:
    Battle()
    {
        GameJuggler::addEaseFunc();
        DataModel::cardList = *parseJson(R"({"40001": {"className": "40001", "evoCardskin": [40001], "heroRank": 1}})");
        DataModel::particleEffect = *parseJson(R"({"1": {"png": "fire", "pTime": 300, "finishScalex": 2}})");
        DataModel::buffList = *parseJson(R"({"1": {"type": "burn"}, "2": {"type": "shield"}, "3": {"type": "heal"}})");
        DataModel::skillList = *parseJson(R"({
            "1": {"skillType": 1, "particlePath": "path", "release": [1, 1], "bomb": [1], "pMoveSpeed": 0.3},
            "2": {"skillType": 1, "melee": 1, "bomb": [1]},
            "3": {"skillType": 1, "showFull": 1, "bomb": [1], "skillMap": "other", "skillRound": 1},
            "4": {"skillType": 2, "particlePath": "path", "release": [1]},
            "5": {"skillType": 1, "particlePath": "path", "release": [77]},
            "6": {"skillType": 3, "bomb": [1]},
            "60004": {"bomb": [1]}})");
        DataModel::basic = Value::object();
    }
    ~Battle() override
    {
        screen->dispose();
        battleSpeed() = {};
        for (Value* table : {&DataModel::cardList, &DataModel::particleEffect, &DataModel::buffList, &DataModel::skillList})
            *table = {};
    }

    void step()
    {
        while (workerIsBusy()) {
            stepWorker();
            std::this_thread::yield();
        }
        advanceClock(StepTime);
        stepTimers();
        scheduler().advance(StepTime);
        screen->step();
    }

    // Plays until the battle has left the stage; false when it hangs.
    bool play(const Value& record)
    {
        ended.clear();
        const auto player = make<PlayerViewer>(record);
        player->on(GameEvent::TurnFinish, [&] {
            ended.push_back(now());
            formation = player->formation();
        });
        screen->addChild(player);
        for (const double start = now(); !player->disposed(); step())
            if (now() - start > Patience)
                return false;
        return true;
    }

    QuietStage stage;
    GameAssetManager manager{1};
    Ref<Screen> screen = make<Screen>(640, 960);
    std::vector<double> ended;                  // moments at which entries have ended
    BattleField::Formation formation;           // at the end
};

std::string battleOf(const std::string& entries)
{
    return R"({"bg": "field", "maps": [], "isOrd": true, "result": {"isBoss": 1}, "init": {
        "role": [{"place": 0, "card_id": 40001, "hp": 900, "max_hp": 900}, {"place": 1, "card_id": 40001, "hp": 900, "max_hp": 900}],
        "foe": [{"place": 0, "card_id": 40001, "hp": 900, "max_hp": 900}, {"place": 5, "card_id": 40001, "hp": 900, "max_hp": 900}]},
        "turn": [{"type": 9}, )" + entries + "]}";
}

} // namespace

TEST_F(Battle, EndsEachEntryOnceAndInItsTime)
{
    const std::string ours = R"("attacker": "role", "atk_place": 0, )";
    const struct {
        std::string what, entry;
        double from, to;        // seconds
    } cases[] = {
        {"attack", R"({"type": 1, )" + ours + R"("def_place": 5, "hp": -5})", 1.35, 1.4},
        {"attack on nobody", R"({"type": 1, )" + ours + R"("def_place": 3, "hp": -5})", 0, 0},
        {"attack by nobody", R"({"type": 1, "attacker": "role", "def_place": 0, "hp": -5})", 0, 0},
        {"attack on himself", R"({"type": 1, "isChaos": true, )" + ours + R"("def_place": 0, "hp": -5})", 0.8, 1.4},
        {"ranged skill", R"({"type": 2, "skill_id": 1, )" + ours + R"("def_place": 0, "hp": -5})", 1.8, 2.5},
        {"skill without effects", R"({"type": 2, "skill_id": 5, )" + ours + R"("def_place": 0, "hp": -5})", 1.5, 2.2},
        {"skill of no known type", R"({"type": 2, "skill_id": 6, )" + ours + R"("def_place": 0})", 0.9, 1.2},
        {"skill without targets", R"({"type": 2, "skill_id": 1, "list": [], )" + ours + R"("def_place": 0})", 0, 0},
        {"skill on one card twice", R"({"type": 2, "skill_id": 3, )" + ours + R"("list": [
            {"atk_place": 0, "def_place": 0, "hp": -5, "skill_id": 3}, {"atk_place": 0, "def_place": 0, "hp": -5, "skill_id": 3}]})", 1.5, 2.2},
        {"rush without a defender", R"({"type": 2, "skill_id": 2, )" + ours + R"("list": [{"atk_place": 0, "def_place": 5, "skill_id": 2}]})", 1.2, 1.5},
        {"heal", R"({"type": 2, "skill_id": 4, )" + ours + R"("hp": 5})", 1.4, 1.7},
        {"poison", R"({"type": 3, "buff_flg": 2, "buff_id": 1, )" + ours + R"("hp": -5})", 0.5, 0.8},
        {"shield", R"({"type": 3, "buff_flg": 1, "buff_id": 2, )" + ours + R"("value": 5})", 0, 0},
        {"unknown buff event", R"({"type": 3, "buff_flg": 7, )" + ours + R"("buff_id": 1})", 0, 0},
        {"rebirth", R"({"type": 4, "defender": "foe", "def_place": 0, "hp": 5, "max_hp": 9})", 0.5, 0.55},
        {"rebirth of nobody", R"({"type": 4, "defender": "foe", "def_place": 2, "hp": 5, "max_hp": 9})", 0, 0},
        {"sleep", R"({"type": 5, "defender": "foe", "def_place": 0, "max_hp": 9})", 0, 0},
        {"last death, with loot", R"({"type": 0, "defender": "foe", "def_place": 0})", 0.5, 4},
        {"death of one's own", R"({"type": 0, "attacker": "foe", "defender": "role", "def_place": 0})", 0, 0},
        {"nothing at all", R"({})", 0, 0},
    };
    for (const auto& [what, entry, from, to] : cases) {
        ASSERT_TRUE(play(*parseJson(battleOf(entry)))) << what;
        ASSERT_EQ(ended.size(), 2) << what;
        EXPECT_GE(ended[1] - ended[0], from - StepTime) << what;
        EXPECT_LE(ended[1] - ended[0], to + StepTime) << what;
    }
}

// VELMORA_BATTLES plays more of them.
TEST_F(Battle, PlaysAnyFightToTheHitPointsOfItsRecord)
{
    const int battles = Value(setting("battles", "10")).toInt();
    for (int seed = 0; seed < battles; ++seed) {
        RandomBattle fight(seed);
        ASSERT_TRUE(play(fight.record())) << "seed " << seed;
        for (const auto& [who, points] : fight.hp) {
            const auto& side = who.first == "role" ? formation.player : formation.enemy;
            EXPECT_EQ(side[who.second]->hp(), points) << "seed " << seed << ", " << who.first << ' ' << who.second;
        }
        fight.garble();
        ASSERT_TRUE(play(fight.record())) << "garbled, seed " << seed;
    }
}

TEST_F(Battle, PlaysFasterAtAHigherStep)
{
    DataModel::basic = *parseJson(R"({"oneTime_speed": {"value": 0}})");
    battleSpeed().curSpeedSet = 3;
    ASSERT_TRUE(play(*parseJson(battleOf(R"({"type": 1, "attacker": "role", "atk_place": 0, "def_place": 0, "hp": -5})"))));
    EXPECT_NEAR(ended[1] - ended[0], 0.54, 0.06);
    EXPECT_EQ(battleSpeed().speed, 1);
}
