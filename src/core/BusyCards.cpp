#include "core/BusyCards.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Teams.h"

#include <algorithm>

BusyCards::BusyCards()
{
    Teams::countTeams.each([this](std::string_view, const Value& team) {
        team.each([this](std::string_view, const Value& card) { _bound.insert(card["id"].toInt()); });
    });
    DataModel::roleCardList.each([this](std::string_view, const Value& card) {
        card["group"].each([this](std::string_view, const Value& member) { _bound.insert(member.toInt()); });
    });
    DataModel::reinforcement.each([this](std::string_view, const Value& support) {
        if (const Value card = support["card"]; !card.isNull())
            _supporting.insert(card["id"].toInt());
    });
}

bool BusyCards::isFree(const Value& card) const
{
    return !card["lock"].truthy() && !isFusionCard(card) && !_bound.contains(card["id"].toInt())
        && std::ranges::none_of(card["equip_summon"].items(), [](const Value& summon) { return summon.toInt() != 0; });
}

bool BusyCards::supports(const Value& ownedCardId) const
{
    return _supporting.contains(ownedCardId.toInt());
}
