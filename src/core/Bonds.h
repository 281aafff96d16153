#pragma once

#include "engine/data/Value.h"

#include <set>

// Bonds are rows of `fateList`: certain heroes who give each other strength while they stand in one team.

// Whether these heroes, given by their `card_id`, are all that a bond asks for.
bool completesBond(const std::set<int>& heroes, const Value& bond);

// The bonds that the heroes of a team complete, in the order of the table. A team is any collection of cards,
// also what the server tells about another player's.
std::vector<Value> completeBonds(const Value& team);
