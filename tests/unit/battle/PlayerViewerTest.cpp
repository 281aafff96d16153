#include "battle/ReinforcementIntro.h"
#include "core/BattleSpeed.h"
#include "core/DataModel.h"
#include "core/StaticTables.h"
#include "engine/Worker.h"
#include "engine/assets/ImageFile.h"
#include "engine/data/Json.h"
#include "engine/display/Image.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"
#include "practice/server/Fight.h"
#include "unit/battle/SilentBattle.h"

#include <gtest/gtest.h>

#include <random>

namespace {

class Battle : public testing::Test, protected SilentBattle {
protected:
    Battle()
    {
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
    ~Battle() override { fillStaticTables({}); }
};

std::string battleOf(const std::string& entries)
{
    return R"({"bg": "field", "maps": [], "isOrd": true, "result": {"isBoss": 1}, "init": {
        "role": [{"place": 0, "card_id": 40001, "hp": 900, "max_hp": 900}, {"place": 1, "card_id": 40001, "hp": 900, "max_hp": 900}],
        "foe": [{"place": 0, "card_id": 40001, "hp": 900, "max_hp": 900}, {"place": 5, "card_id": 40001, "hp": 900, "max_hp": 900}]},
        "turn": [{"type": 9}, )"
        + entries + "]}";
}

// Whether each card covers those behind it, as the player sees them.
bool standsInOrder(const BattleField::LineUp& cards, bool isOwn)
{
    for (int front = 0; front < 3; ++front)
        for (int back = 3; back < PlayerData::Places; ++back) {
            const auto &one = cards[front], &other = cards[back];
            if (!one || !other || !one->parent() || one->parent() != other->parent())
                continue;
            const Container& layer = *one->parent();
            if ((layer.indexOf(one.get()) < layer.indexOf(other.get())) != isOwn)
                return false;
        }
    return true;
}

// Teams of any size, each card at any level.
Value randomFight(const World& world, std::mt19937& random)
{
    const auto cards = world.table("card").items();
    const auto team = [&](int firstId) {
        LineUp team;
        for (int place = 0; place < PlayerData::Places; ++place)
            if (place == 4 || random() % 3 > 0)
                team.fighters.push_back(Value::object({{"place", place}, {"id", firstId + place},
                    {"level", 1 + random() % 60}, {"card_id", cards[random() % cards.size()]["id"]}}));
        team.beast = Value::list({1 + random() % 9, random() % 1000});
        return team;
    };
    Value record = fight(world, team(1), team(11), random()).record;
    record.set("isOrd", true);
    record.set("fightID", 2);
    return record;
}

// Cuts entries out, doubles them, and writes nonsense into others.
void garble(Value record, std::mt19937& random)
{
    const Value nonsense[] = {Value(), -1, 4, 9, "x", "role", true, Value::list(), Value::object()};
    const auto spoil = [&](Value entry) {
        const auto keys = entry.keys();
        entry.set(keys[random() % keys.size()], nonsense[random() % std::size(nonsense)]);
    };
    Value turns = Value::list();
    for (const Value& entry : record["turn"].items()) {
        const Value spoilt = entry.deepCopy();
        if (random() % 3 == 0)
            spoil(spoilt);
        for (const Value& part : spoilt["list"].items())
            if (random() % 3 == 0 && part.isObject())
                spoil(part);
        for (unsigned copies = random() % 6 == 0 ? 0 : random() % 6 == 0 ? 2 : 1; copies > 0; --copies)
            turns.push(spoilt);
    }
    record.set("turn", turns);
}

} // namespace

TEST_F(Battle, EndsEachEntryOnceAndInItsTime)
{
    const std::string ours = R"("attacker": "role", "atk_place": 0, )";
    const struct {
        std::string what, entry;
        double from, to; // seconds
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
            {"atk_place": 0, "def_place": 0, "hp": -5, "skill_id": 3}, {"atk_place": 0, "def_place": 0, "hp": -5, "skill_id": 3}]})",
            1.5, 2.2},
        {"rush without a defender",
            R"({"type": 2, "skill_id": 2, )" + ours + R"("list": [{"atk_place": 0, "def_place": 5, "skill_id": 2}]})",
            1.2, 1.5},
        {"heal", R"({"type": 2, "skill_id": 4, )" + ours + R"("hp": 5})", 1.4, 1.7},
        {"poison", R"({"type": 3, "buff_flg": 2, "buff_id": 1, )" + ours + R"("hp": -5})", 0.5, 0.8},
        {"shield", R"({"type": 3, "buff_flg": 1, "buff_id": 2, )" + ours + R"("value": 5})", 0, 0},
        {"unknown buff event", R"({"type": 3, "buff_flg": 7, )" + ours + R"("buff_id": 1})", 0, 0},
        {"rebirth", R"({"type": 4, "defender": "foe", "def_place": 0, "hp": 5, "max_hp": 9})", 0.5, 0.55},
        {"rebirth of nobody", R"({"type": 4, "defender": "foe", "def_place": 2, "hp": 5, "max_hp": 9})", 0, 0},
        {"rebirth beside the line-up", R"({"type": 4, "defender": "foe", "def_place": 9999999, "hp": 5, "max_hp": 9})",
            0, 0},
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
TEST_F(Battle, PlaysAnyFightToTheHitPointsThatTheServerHasComputed)
{
    const World world(PACK, "");
    fillStaticTables(*parseJson(*readFile(PACK "/config.json")));
    const int battles = Value(setting("battles", "10")).toInt();
    for (int seed = 0; seed < battles; ++seed) {
        std::mt19937 random(seed);
        const Value record = randomFight(world, random);
        onTurn = [&](const PlayerViewer& field) {
            EXPECT_TRUE(standsInOrder(field.formation().player, true)) << "seed " << seed;
            EXPECT_TRUE(standsInOrder(field.formation().enemy, false)) << "seed " << seed;
        };
        ASSERT_TRUE(play(record)) << "seed " << seed;
        onTurn = {};
        for (const auto& [side, cards] : {std::pair("role", &formation.player), std::pair("foe", &formation.enemy)})
            for (int place = 0; place < PlayerData::Places; ++place) {
                const int shown = (*cards)[place] ? (*cards)[place]->hp() : 0;
                EXPECT_EQ(shown, record["left"][side][place].toInt())
                    << "seed " << seed << ", " << side << ' ' << place;
            }
        garble(record, random);
        ASSERT_TRUE(play(record)) << "garbled, seed " << seed;
    }
}

TEST_F(Battle, LeavesNothingBehind)
{
    const World world(PACK, "");
    fillStaticTables(*parseJson(*readFile(PACK "/config.json")));
    std::mt19937 random(1);
    const Value record = randomFight(world, random);
    ASSERT_TRUE(play(record));
    const int objects = Object::living();
    ASSERT_TRUE(play(record));
    EXPECT_EQ(Object::living(), objects);
}

// The ground of a short skill comes when its turn is over; it still goes after one more.
TEST_F(Battle, BringsTheGroundBackAfterASkill)
{
    const std::string file = privatePath("other.png");
    writeFile(file, writePng({4, 4, std::vector<std::uint8_t>(4 * 4 * 4, 255)}));
    for (const char* ground : {"field", "other"})
        assets().addDownload(file, ground);
    while (workerIsBusy())
        stepWorker();
    DataModel::skillList.set(
        "7", *parseJson(R"({"skillType": 3, "showFull": 1, "skillMap": "other", "skillRound": 1})"));
    std::string seen;
    onTurn = [&](PlayerViewer& field) {
        const auto& layer = dynamic_cast<Container&>(*field.childAt(0));
        const auto& ground = dynamic_cast<Image&>(*layer.childAt(1));
        seen += ground.texture() == GameAssetManager::getTexture("other") ? 'o' : '.';
    };
    const std::string attack = R"("type": 1, "attacker": "role", "atk_place": 0, "def_place": 0})";
    ASSERT_TRUE(play(*parseJson(battleOf(
        R"({"turn": 1, "type": 2, "skill_id": 7, "attacker": "role", "atk_place": 0, "def_place": 0}, {"turn": 2, )"
        + attack + R"(, {"turn": 3, )" + attack + R"(, {"turn": 4, )" + attack))));
    EXPECT_EQ(seen, "..o..");
}

// What nobody can see from a record: how things look on their way.
TEST_F(Battle, ShowsEffectsAndMetersWithoutFlicker)
{
    const Ref<Container> layer = make<Container>();
    const auto startOf = [&](const char* row) {
        DataModel::particleEffect.set("2", *parseJson(row));
        layer->disposeChildren();
        FightEffectManager(*layer).effectDataHandler(Value::list({2}), {}, {{}, 1, [] {}});
        return dynamic_cast<Container&>(*layer->childAt(0)).childAt(0)->alpha();
    };
    EXPECT_EQ(startOf(R"({"png": "fire", "startAlpha": 0.5})"), 0.5);
    EXPECT_EQ(startOf(R"({"png": "fire", "startAlpha": 0.5, "delayTime": 100})"), 0);

    const auto meter = make<PowerMeter>("ls", 20);
    meter->set(10, 10);
    scheduler().advance(0.1);
    const double pulse = meter->childAt(0)->alpha();
    EXPECT_LT(pulse, 1);
    meter->recover(10, 10);
    EXPECT_EQ(meter->childAt(0)->alpha(), pulse);
}

// A fusion hero is known through each of his members.
TEST_F(Battle, CountsWhatFlowsFromASupporter)
{
    DataModel::roleCardList
        = *parseJson(R"({"1": {"card_id": 40001}, "2": {"card_id": 40002}, "3": {"card_id": 42001, "group": [1, 2]}})");
    const struct {
        const char* reinforce;
        int single, fusion;
    } cases[] = {{R"({"40001": 1, "40002": 1})", 1, 2}, {R"({"40001": 1})", 1, 1}, {R"({"42001": 1})", 0, 0}};
    for (const auto& [reinforce, single, fusion] : cases) {
        EXPECT_EQ(ReinforcementIntro::linksTo(1, *parseJson(reinforce)), single) << reinforce;
        EXPECT_EQ(ReinforcementIntro::linksTo(3, *parseJson(reinforce)), fusion) << reinforce;
    }
    DataModel::reset();
}

TEST_F(Battle, PlaysFasterAtAHigherStep)
{
    DataModel::basic = *parseJson(R"({"oneTime_speed": {"value": 0}})");
    battleSpeed().curSpeedSet = 3;
    ASSERT_TRUE(
        play(*parseJson(battleOf(R"({"type": 1, "attacker": "role", "atk_place": 0, "def_place": 0, "hp": -5})"))));
    EXPECT_NEAR(ended[1] - ended[0], 0.54, 0.06);
    EXPECT_EQ(battleSpeed().speed, 1);
}
