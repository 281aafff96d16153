#pragma once

#include "engine/data/Value.h"

#include <functional>
#include <string_view>

class CardObject;

// A fusion card has no values of its own: it stands for its members, whose owned ids are its `group`.
bool isFusionCard(const Value& card);
// By which it multiplies what a team gains from it. An ordinary card, and one without members, has 1.
double fusionFactor(const Value& card);

// What the screens show as a value of a hero. For a fusion card it is the mean of its members, times
// the factor of the card, and 0 as long as it has none:
//
//     const int hp = shownAttribute(hero, "hp");
//     const double score = shownValue(hero, &CardObject::getFightScorce); // cut it where a whole number is shown
double shownValue(const Value& card, const std::function<double(const CardObject&)>& valueOf);
// The same for a battle attribute by its name, as a whole number.
int shownAttribute(const Value& card, std::string_view attribute);
