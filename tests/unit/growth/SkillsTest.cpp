#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "core/records/ScrollObject.h"
#include "growth/Feeding.h"
#include "growth/SkillPlaces.h"

#include <gtest/gtest.h>

namespace {

Value row(int id, std::initializer_list<Value::Entry> columns)
{
    Value row = Value::object(columns);
    row.set("id", id);
    return row;
}

class Skills : public testing::Test {
protected:
    void TearDown() override
    {
        DataModel::reset();
        DataModel::cardList = DataModel::skillList = DataModel::levelList = DataModel::fateCardList = Value::object();
    }

    static Ref<CardObject> addHero(int id, std::initializer_list<Value::Entry> columns)
    {
        const auto hero = make<CardObject>(row(id, columns));
        DataModel::roleCardList.set(Value(id).text(), hero);
        return hero;
    }
};

TEST_F(Skills, AreCutDifferentlyInRows)
{
    DataModel::skillList.set("1", row(1, {{"value", 100}, {"upvalue", 12.5}}));
    const Value record = Value::object({{"skill_id", 1}, {"level", 4}});
    EXPECT_EQ(valueInRow(record, SkillPlace::Slay), 148);
    EXPECT_EQ(valueInRow(record, SkillPlace::Passive), 150);
    EXPECT_EQ(skillValue(DataModel::skillList["1"], 3), 137.5);
}

TEST_F(Skills, OfferTheScrollsThatFitAPlace)
{
    for (const auto& [id, form] : {std::pair(1, "act"), {2, "act"}, {11, "pas"}, {12, "pas"}, {13, "pas"}}) {
        DataModel::skillList.set(Value(id).text(), row(id, {{"skillform", form}}));
        DataModel::roleScrollList.set(Value(id).text(), make<ScrollObject>(row(id, {{"lv", 1}})));
    }
    DataModel::fateCardList.set("42001", row(42001, {}));
    const auto hero = addHero(1,
        {{"card_id", 40001}, {"role_InitiativeSkill_id", 1}, {"role_PassiveSkill_id", 11},
            {"role_SecondPassive_id", 12}});
    const auto fusion = addHero(2, {{"card_id", 42001}, {"group", Value::list({1})}, {"role_PassiveSkill_id", 11}});
    const auto empty = addHero(3, {{"card_id", 42001}});

    using enum Offer;
    const struct {
        Ref<CardObject> hero;
        std::string_view place;
        Offer offer;
        std::vector<int> scrolls;
    } cases[] = {
        {hero, SkillPlace::Initiative, InExchange, {1, 2}},
        {hero, SkillPlace::Passive, InExchange, {11, 13}},
        {hero, SkillPlace::SecondPassive, ForEmptyPlace, {12, 13}},
        {fusion, SkillPlace::Initiative, ForEmptyPlace, {1}},
        {fusion, SkillPlace::SecondPassive, ForEmptyPlace, {11, 12}},
        {fusion, SkillPlace::SecondPassive, InExchange, {12}},
        {empty, SkillPlace::Passive, InExchange, {}},
    };
    for (const auto& [wearer, place, offer, scrolls] : cases) {
        std::vector<int> offered;
        for (const Value& scroll : scrollsFor(wearer, place, offer))
            offered.push_back(scroll["id"].toInt());
        EXPECT_EQ(offered, scrolls) << wearer->id << " " << place;
    }
}

TEST_F(Skills, TellTheChanceOfALevel)
{
    DataModel::skillList.set("1", row(1, {{"value", 0}}));
    DataModel::skillList.set("2", row(2, {{"value", 200}}));
    const struct {
        int skill, level, point, rate;
    } cases[] = {{1, 1, 10, 18}, {2, 5, 10, 11}, {1, 1, 100, 100}, {1, 1, 0, 0}, {1, 10, 29, 29}};
    for (const auto& [skill, level, point, rate] : cases)
        EXPECT_EQ(getSkillRate(Value::object({{"skill_id", skill}, {"level", level}}), point), rate) << skill;
}

// Only the card that gives nothing but its chance counts beyond 100%.
TEST_F(Skills, FeedOnSeveralHeroes)
{
    DataModel::skillList.set("1", row(1, {{"value", 0}}));
    DataModel::cardList.set("40001", row(40001, {{"point", 36}, {"eatExp", 30}, {"heroEvoLevel", Value::list({12})}}));
    DataModel::cardList.set("44003", row(44003, {{"point", 33}, {"eatExp", 30}}));
    for (int level = 1; level <= 20; ++level)
        DataModel::levelList.set(Value(level).text(), Value::object({{"heroExp", 100}}));
    const auto hero = addHero(1, {{"card_id", 40001}, {"level", 10}, {"exp", 40}});
    const Value common = addHero(2, {{"card_id", 40001}, {"level", 3}});
    const Value pure = addHero(3, {{"card_id", 44003}, {"level", 1}});

    const Feeding feeding(*hero, Value::object({{"skill_id", 1}, {"level", 1}}), {common, common, pure});
    EXPECT_EQ(feeding.silver, 900);
    EXPECT_EQ(feeding.chance, 160);
    EXPECT_EQ(feeding.experience, 180);
    EXPECT_EQ(getHeroExpToTopLevel(*hero), 160);
    hero->level = 12;
    EXPECT_EQ(getHeroExpToTopLevel(*hero), 0);
    DataModel::cardList.set("40001", row(40001, {{"heroEvoLevel", Value::list({2147483647})}})); // no limit
    EXPECT_EQ(getHeroExpToTopLevel(*hero), 860);
}

}
