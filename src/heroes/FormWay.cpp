#include "heroes/FormWay.h"

#include "core/BusyCards.h"
#include "core/DataModel.h"

Value FormWay::nextForm(const CardObject& hero) const
{
    return DataModel::cardList[costs(hero, forms)];
}

int FormWay::neededLevel(const CardObject& hero, int stepsAhead) const
{
    return hero.heroRow()[heroLevels][hero.*level + stepsAhead].toInt();
}

Value FormWay::costs(const CardObject& hero, const char* column) const
{
    return hero.heroRow()[column][hero.*level + 1];
}

int FormWay::getHeroCount(const CardObject& hero, const Value& card, const BusyCards& busy) const
{
    const Value evolutions = costs(hero, copyEvolutions);
    const Value breakthroughs = copyBreakthroughs ? costs(hero, copyBreakthroughs) : Value();
    if (evolutions.isNull() || (copyBreakthroughs && breakthroughs.isNull()))
        return 0;
    const int kind = card.toInt(), evolution = evolutions[card].toInt(), breakthrough = breakthroughs[card].toInt();
    int count = 0;
    DataModel::roleCardList.each([&](std::string_view, const Value& owned) {
        const auto copy = owned.as<CardObject>();
        if (copy && copy->card_id == kind && copy->id != hero.id && copy->evo_level == evolution
            && (!copyBreakthroughs || copy->break_level == breakthrough) && busy.isFree(owned))
            ++count;
    });
    return count;
}
