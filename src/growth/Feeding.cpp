#include "growth/Feeding.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "engine/data/WholeNumber.h"

#include <algorithm>

namespace {

// It gives no experience, and its chance counts beyond the 100% that all others can reach.
constexpr int PureChance = 44003;

} // namespace

Feeding::Feeding(const CardObject& hero, const Value& skill, const std::vector<Value>& food)
    : silver(3LL * static_cast<long long>(food.size()) * hero.level * hero.level)
{
    int beyond = 0;
    for (const Value& card : food) {
        const int rate = getSkillRate(skill, DataModel::cardList[card["card_id"]]["point"].toNumber());
        if (card["card_id"].toInt() == PureChance) {
            beyond += rate;
        } else {
            chance += rate;
            experience += experienceOf(card);
        }
    }
    chance = std::min(100, chance) + beyond;
}

int getSkillRate(const Value& skill, double point)
{
    const double value = DataModel::skillList[skill["skill_id"]]["value"].toNumber();
    const double resistance = (skill["level"].toNumber() + 10) * (1 + value / 1000) * 5;
    return wholePart(std::min(100.0, point / resistance * 100));
}

int experienceOf(const Value& card)
{
    return wholePart(DataModel::cardList[card["card_id"]]["eatExp"].toNumber() * card["level"].toNumber());
}

int topLevel(const CardObject& hero)
{
    return BaseObject::toLevel(hero.heroRow()["heroEvoLevel"][hero.evo_level]);
}

long long getHeroExpToTopLevel(const CardObject& hero)
{
    long long missing = -hero.exp;
    for (int level = std::max<int>(1, hero.level); level < topLevel(hero); ++level)
        missing += DataModel::levelList[level]["heroExp"].toInt();
    return std::max(0LL, missing);
}
