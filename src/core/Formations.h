#pragma once

#include <functional>
#include <string_view>

// What the formations of the line-up ranking give to the heroes who stand on their places. A formation
// gives something for its own level, and for the points that the player has put into each attribute of a
// place. Points go into tiers of five, each with its own value for a point.

// How the tables and the server call a place (0 to 5) of a formation (0 to 3).
int positionId(int formation, int place);

// What a place gives of one attribute, with the level of its formation, and by how much its refinement
// raises it: both as the player reads them.
int placeTotal(int formation, int place, std::string_view attribute);
int refinementPercent(int formation, int place);

// All that the open formations add to the current team: hero after hero, with the factor of fusion cards.
void eachTeamTerm(const std::function<void(std::string_view attribute, double points)>& visit);
// Their sum as the ranked mode reckons: the total of each attribute is cut after every term. That of the main
// teams is zhenfaSource().
double rankedFormationBonus();
