#include "core/DataModel.h"
#include "core/StaticTables.h"
#include "core/Teams.h"
#include "core/records/BeastObject.h"
#include "core/records/CardObject.h"
#include "core/records/JewelObject.h"
#include "core/records/ReinforcementObject.h"
#include "core/records/ScrollObject.h"
#include "core/records/SigilObject.h"
#include "core/records/SoulInfoModel.h"
#include "core/records/SummonObject.h"
#include "engine/data/Json.h"

#include <benchmark/benchmark.h>
#include <random>

namespace {

constexpr const char* attributes[] = {"hp", "atk", "skill_atk", "magic_atk", "def", "skill_def", "magic_def",
    "hit_value", "crit_value", "avoid_value", "tenacity", "sp", "mp_recover"};

std::mt19937 dice(11);

int roll(int most)
{
    return 1 + static_cast<int>(dice() % most);
}

// Some attributes with values, as the columns of the tables have them.
Value gains(int count, int most)
{
    Value made = Value::object();
    for (int i = 0; i < count; ++i)
        made.set(attributes[dice() % std::size(attributes)], roll(most));
    return made;
}

Value stages(int count)
{
    Value made = Value::object();
    for (int stage = 0; stage < count; ++stage)
        made.set(stage, gains(4, 100));
    return made;
}

void fillSettings()
{
    const auto set = [](const std::string& name, const Value& value) {
        DataModel::basic.set(name, Value::object({{"value", value}}));
    };
    for (const char* attribute : attributes)
        set("mod_" + std::string(attribute), 0.5);
    set("refineUp", "[5,10,15,20,25,30,35,40,45,50]");
    set("OpenJewel", 1);
    set("pill_set", "[3,1,2]");
    set("sealCost", "{\"1\":[0,0,0.2]}");
}

void fillGuildAndCountry()
{
    DataModel::familyObject = make<FamilyObject>(Value::object({{"exp", 950}}));
    for (int id = 1; id <= 10; ++id)
        DataModel::familyList.set(id, Value::object({{"exp", 100}, {"getProp", gains(4, 20)}}));
    DataModel::roleState = Value::object({{"countryId", 1}, {"title", 1}});
    DataModel::countryState.set(1, Value::object({{"technology", 1}}));
    DataModel::technology.set(10001, Value::object({{"iron", gains(6, 50)}}));
    DataModel::nationalTitleConfig.set(10001, Value::object({{"getProp", gains(6, 50)}}));
}

// What there is to wear, learn and collect, forty of each.
void fillThings()
{
    for (int id = 1; id <= 40; ++id) {
        DataModel::cardBookInfoList.set(id, Value::object({{"getProp", gains(2, 20)}}));
        DataModel::roleCardBook.set(id, Value::object({{"id", id}, {"state", true}}));
        DataModel::jewelList.set(id, Value::object({{"prop", gains(2, 20)}}));
        DataModel::sigilList.set(
            id, Value::object({{"type", "atk"}, {"value", gains(4, 20)}, {"upValue", gains(4, 5)}}));
        DataModel::skillList.set(id, Value::object({{"stateUp", gains(3, 50)}, {"stateLv", gains(3, 9)}}));
        DataModel::roleScrollList.set(id, make<ScrollObject>(Value::object({{"id", id}, {"lv", roll(9)}})));
        DataModel::equipList.set(50000 + id,
            Value::object({{"prop", gains(4, 300)}, {"propRate", gains(4, 9)}, {"breakId", id},
                {"character", Value::list({40001})}}));
        DataModel::equipBreakList.set(id, Value::object({{"prop", stages(5)}}));
        DataModel::summonlist.set(id,
            Value::object({{"summonInit", stages(2)}, {"summonUp", stages(2)}, {"summonEvoChange", stages(3)},
                {"summonBreakChange", stages(3)}}));
    }
}

void fillBeasts()
{
    for (int level = 1; level <= 100; ++level)
        DataModel::levelList.set(level, Value::object({{"beastExp", level * 10}}));
    for (int id = 1; id <= 10; ++id) {
        DataModel::beast.set(id, Value::object({{"buffStart", gains(6, 50)}, {"buffGrow", gains(6, 5)}}));
        DataModel::roleBeastList.set(id, make<BeastObject>(id, 12000));
    }
    DataModel::userObject = make<UserObject>(Value::object({{"beastId", 1}}));
}

void addHeroRow(int hero)
{
    DataModel::cardList.set(hero,
        Value::object({{"id", hero}, {"name", "Fu"}, {"body", roll(90)}, {"nn", roll(90)}, {"magic", roll(90)},
            {"energy", roll(90)}, {"hp", roll(900)}, {"upHp", Value::list({2.5, 4, 5, 6})}, {"evoChange", stages(4)},
            {"breakChange", stages(4)}, {"evoCardskin", Value::list({hero})}}));
    DataModel::fateList.push(
        Value::object({{"cards", Value::list({hero, hero % 3 + 40001})}, {"effect", gains(2, 50)}}));
}

void equip(CardObject& card)
{
    for (int place = 0; place < 6; ++place) {
        const int first = (card.id * 6 + place) * 3;
        for (int jewel = first; jewel < first + 3; ++jewel)
            DataModel::roleJewelList.set(
                jewel, make<JewelObject>(Value::object({{"id", jewel}, {"jewel_id", roll(40)}})));
        card.equips.push_back(make<EquipObject>(
            Value::object({{"equip_id", 50000 + roll(40)}, {"level", roll(50)}, {"refine_level", roll(10)},
                {"juexing_level", roll(4)}, {"jewel_id", Value::list({first, first + 1, first + 2})}})));
    }
    for (int place = 0; place < 8; ++place) {
        const int sigil = card.id * 8 + place;
        DataModel::roleSigilList.set(sigil, make<SigilObject>(Value::object({{"id", sigil}, {"sigil_id", roll(40)}})));
        card.sigilInfo[place] = sigil;
    }
    card.upValueBySigil();
}

void train(CardObject& card)
{
    DataModel::beastContainer.set(card.id, Value::object({{"beast", roll(10)}, {"type", 1}}));
    card.blood = make<BloodObject>(Value::object({{"id", card.id}, {"body", roll(9)}, {"hp", roll(90)}}));
    const Value eaten = Value::list({3, 2, 1});
    card.pillModel = make<RolePillObject>(
        Value::object({{"ninja", eaten}, {"body", eaten}, {"magic", eaten}, {"intel", eaten}, {"energy", eaten}}));
    Value souls = Value::object();
    for (const char* element : {"fire", "water", "wind", "thunder", "earth"}) {
        Value places = Value::list();
        for (int place = 0; place < 6; ++place)
            places.push(gains(2, 50));
        souls.set(element, places);
    }
    DataModel::roleSoulInfoList.set(card.id, make<SoulInfoModel>(souls));
}

// The first six form the team.
void addHero(int id)
{
    const int hero = 40000 + id;
    addHeroRow(hero);
    const auto card = make<CardObject>(Value::object(
        {{"id", id}, {"card_id", hero}, {"place", id <= 6 ? id - 1 : -1}, {"level", roll(90)}, {"evo_level", 3},
            {"break_level", 3}, {"role_PassiveSkill_id", roll(40)}, {"equip_summon", Value::list({id})},
            {"role_SecondPassive_id", roll(40)}, {"role_InitiativeSkill_id", roll(40)}}));
    DataModel::roleCardList.set(id, card);
    DataModel::rolesummonlist.set(
        id, make<SummonObject>(Value::object({{"id", id}, {"summon_id", roll(40)}, {"level", 9}})));
    equip(*card);
    train(*card);
    if (id <= 6) {
        Value team = Teams::current().isNull() ? Value::object() : Teams::current();
        team.set(id - 1, card);
        Teams::countTeams.set(Teams::curTeam, team);
    }
}

void addCommander(const Value& hero)
{
    hero.as<CardObject>()->reinforce = Value::object({{"40001", Value::object({{"atk", 0.1}, {"hp", 0.1}})}});
    DataModel::reinforcement.set(0, make<ReinforcementObject>(Value::object({{"type", "commander"}, {"card", hero}})));
}

// A player who has everything: `count` heroes, each with six pieces of equipment and their jewels,
// eight sigils, thirty souls, three scrolls, a summon, a sealed beast, pills and bloodlines; a guild, a
// country, a full card book, and a commander behind the team.
void fillTables(int count)
{
    fillStaticTables({});
    DataModel::reset();
    fillSettings();
    fillGuildAndCountry();
    fillThings();
    fillBeasts();
    for (int id = 1; id <= count; ++id)
        addHero(id);
    addCommander(DataModel::roleCardList[count]);
    // As they lie in memory when they come from a file.
    for (Value* table : {&DataModel::basic, &DataModel::cardList, &DataModel::fateList, &DataModel::familyList,
             &DataModel::cardBookInfoList, &DataModel::jewelList, &DataModel::equipList, &DataModel::skillList,
             &DataModel::equipBreakList, &DataModel::summonlist, &DataModel::beast, &DataModel::levelList,
             &DataModel::roleSoulInfoList})
        *table = *parseJson(toJson(*table));
}

void fightScores(benchmark::State& state)
{
    fillTables(static_cast<int>(state.range(0)));
    for (auto _ : state)
        DataModel::roleCardList.each([](std::string_view, const Value& card) {
            benchmark::DoNotOptimize(card.as<CardObject>()->getFightScorce());
        });
    state.SetLabel("limit: 20 ms");
    DataModel::reset(); // the clients of other figures have players of their own
}
BENCHMARK(fightScores)->Arg(500)->Unit(benchmark::kMillisecond);

} // namespace
