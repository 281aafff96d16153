#pragma once

#include "core/records/CardObject.h"

class BusyCards;

// A hero grows in two ways, and each has columns of its own in his row. They are lists by the level that he
// has reached on this way; what a step costs stands at the level to which it leads.
struct FormWay {
    CardObject::Level CardObject::*level;
    const char* forms; // rows of his forms
    const char* heroLevels; // hero level needed to leave this one
    const char* heroes; // {card: count} that are used up
    const char* items; // {item: count}
    const char* copyEvolutions; // {card: evolution that its copies must have}
    const char* copyBreakthroughs; // the same; null: any will do

    Value nextForm(const CardObject& hero) const; // its row, or null
    int neededLevel(const CardObject& hero, int stepsAhead = 0) const;
    Value costs(const CardObject& hero, const char* column) const; // of the next step

    // How many copies of a card the next step may use up.
    int getHeroCount(const CardObject& hero, const Value& card, const BusyCards& busy) const;
};

inline constexpr FormWay evolutions{
    &CardObject::evo_level, "evoCardskin", "heroEvoLevel", "evoCard", "evoItem", "evoCondition", nullptr};
inline constexpr FormWay breakthroughs{
    &CardObject::break_level, "breakCardskin", "herobreakLevel", "breakNum", "breakItem", "breakEvo", "breakLevel"};
