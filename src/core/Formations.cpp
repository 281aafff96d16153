#include "core/Formations.h"

#include "core/DataModel.h"
#include "core/Formation.h"
#include "core/FusionCard.h"
#include "core/Teams.h"
#include "engine/data/WholeNumber.h"

#include <algorithm>
#include <map>
#include <span>

namespace {

constexpr int PointsOfATier = 5;
// The attributes that count in the score of a team.
constexpr std::string_view scored[]
    = {"hp", "magic_atk", "magic_def", "skill_atk", "skill_def", "atk", "def", "avoid_value", "hit_value"};

Value positionRow(int id)
{
    Value row;
    DataModel::position.each([&](std::string_view, const Value& one) {
        if (one["id"].toInt() == id)
            row = one;
    });
    return row;
}

double refinementOf(Formation formation, int place)
{
    const int refined = formation.refineLevel(place);
    return refined == 0 ? 1 : 1 + formation.row()["addRefine"][refined][refined].toNumber();
}

// A part of what a place gives. Each screen cuts the sum at another point, so the parts stay apart.
struct Term {
    std::string_view attribute;
    double value = 0; // for each point
    int points = 0; // of a tier, five when it is full; 0: the formation's own level
    double refinement = 1; // multiplies what tiers give

    bool isLevel() const { return points == 0; }
    // As it counts in a team.
    double counted() const
    {
        if (isLevel())
            return Value(value).toInt();
        const int whole = points == PointsOfATier ? Value(value * points).toInt() : Value(value).toInt() * points;
        return whole * refinement;
    }
};

// Of one place of a formation, open or not.
void eachTerm(int formation, int place, std::span<const std::string_view> attributes,
    const std::function<void(const Term& term)>& visit)
{
    const Formation own{formation};
    const Value ofLevel = own.level() == 0 ? Value() : own.row()["addValue"][own.level()];
    const int position = positionId(formation, place);
    const Value ofTiers = positionRow(position)["addValue"];
    const Value raised = DataModel::formationlist["position"][position];
    const double refinement = refinementOf(own, place);
    for (const std::string_view attribute : attributes) {
        if (const Value value = ofLevel[attribute]; !value.isNull())
            visit({.attribute = attribute, .value = value.toNumber()});
        const Value tiers = ofTiers[attribute];
        int left = raised[attribute].toInt();
        for (int tier = 1; left > 0 && !tiers[tier].isNull(); ++tier, left -= PointsOfATier)
            visit({attribute, tiers[tier].toNumber(), std::min(left, PointsOfATier), refinement});
    }
}

int openFormations()
{
    int open = 0;
    for (int i = 0; i < Formation::All; ++i)
        open += Formation{i}.isOpen();
    return open;
}

}

int positionId(int formation, int place)
{
    return (formation + 1) * 100000 + place + 1;
}

int placeTotal(int formation, int place, std::string_view attribute)
{
    double ofPoints = 0, ofLevel = 0;
    eachTerm(formation, place, {&attribute, 1}, [&](const Term& term) {
        if (term.isLevel())
            ofLevel = term.counted();
        else
            ofPoints += term.value * term.points * term.refinement;
    });
    return wholePart(ofPoints) + static_cast<int>(ofLevel);
}

int refinementPercent(int formation, int place)
{
    return wholePart((refinementOf({formation}, place) - 1) * 100);
}

// The first formations count, as many as are open.
void eachTeamTerm(const std::function<void(std::string_view attribute, double points)>& visit)
{
    const int open = openFormations();
    Teams::current().each([&](std::string_view place, const Value& card) {
        const double share = fusionFactor(card);
        for (int formation = 0; formation < open; ++formation)
            eachTerm(formation, Value(place).toInt(), scored,
                [&](const Term& term) { visit(term.attribute, term.counted() * share); });
    });
}

double rankedFormationBonus()
{
    std::map<std::string_view, int> totals;
    eachTeamTerm([&](std::string_view attribute, double points) {
        int& total = totals[attribute];
        total = wholePart(total + points);
    });
    double sum = 0;
    for (const auto& [attribute, total] : totals)
        sum += total;
    return sum;
}
