#include "core/FusionCard.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "engine/data/WholeNumber.h"

bool isFusionCard(const Value& card)
{
    return !DataModel::fateCardList[card["card_id"]].isNull();
}

double fusionFactor(const Value& card)
{
    return card["group"].empty() ? 1 : DataModel::fateCardList[card["card_id"]]["upPercent"].toNumber();
}

double shownValue(const Value& card, const std::function<double(const CardObject&)>& valueOf)
{
    const auto of = [&](const Value& hero) {
        const auto record = hero.as<CardObject>();
        return record ? valueOf(*record) : 0;
    };
    if (!isFusionCard(card))
        return of(card);
    const auto members = card["group"].items();
    if (members.empty())
        return 0;
    double sum = 0;
    for (const Value& member : members)
        sum += of(DataModel::roleCardList[member]);
    return sum / members.size() * fusionFactor(card);
}

int shownAttribute(const Value& card, std::string_view attribute)
{
    return wholePart(shownValue(card, [&](const CardObject& hero) { return hero.getAttribute(attribute); }));
}
