#include "core/Bonds.h"

#include "core/DataModel.h"

#include <algorithm>

bool completesBond(const std::set<int>& heroes, const Value& bond)
{
    const std::vector<Value> wanted = bond["cards"].items();
    return !wanted.empty()
        && std::ranges::all_of(wanted, [&](const Value& hero) { return heroes.contains(hero.toInt()); });
}

std::vector<Value> completeBonds(const Value& team)
{
    std::set<int> heroes;
    team.each([&](std::string_view, const Value& card) { heroes.insert(card["card_id"].toInt()); });
    std::vector<Value> bonds = DataModel::fateList.items();
    std::erase_if(bonds, [&](const Value& bond) { return !completesBond(heroes, bond); });
    return bonds;
}
