#pragma once

#include <functional>
#include <span>
#include <string_view>

// What the formations of the line-up ranking give to the heroes who stand on their places. A formation
// gives something for its own level, and for the points that the player has put into each attribute of a
// place. Points go into tiers of five, each with its own value for a point.
//
// Each screen cuts at another place, so they all get the terms and add them up in their own way.
struct FormationTerm {
    std::string_view attribute;
    double value = 0; // for each point
    int points = 0; // of a tier, five when it is full; 0: the formation's own level
    double refinement = 1; // multiplies what tiers give

    bool isLevel() const { return points == 0; }
    // As it counts in a team.
    double counted() const;
};

// The attributes that count in the score of a team.
std::span<const std::string_view> formationAttributes();

// How the tables and the server call a place (0 to 5) of a formation (0 to 3).
int positionId(int formation, int place);

// What a place gives of one attribute, with the level of its formation, and by how much its refinement
// raises it: both as the player reads them.
int placeTotal(int formation, int place, std::string_view attribute);
int refinementPercent(int formation, int place);

// The terms of one place of a formation, open or not.
void eachFormationTerm(int formation, int place, std::span<const std::string_view> attributes,
    const std::function<void(const FormationTerm& term)>& visit);

// All that the open formations add to the current team: hero after hero, with the factor of fusion cards.
void eachTeamTerm(const std::function<void(std::string_view attribute, double points)>& visit);
// Their sum as the ranked mode reckons: the total of each attribute is cut after every term. That of the main
// teams is zhenfaSource().
double rankedFormationBonus();
