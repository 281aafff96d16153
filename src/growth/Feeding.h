#pragma once

#include "engine/data/Value.h"

#include <vector>

class CardObject;

// What it means to feed heroes to the slay skill of another one. The server decides what comes of it.
struct Feeding {
    Feeding(const CardObject& hero, const Value& skill, const std::vector<Value>& food);

    long long silver; // the price
    int chance = 0; // that the skill gains a level, in percent; can be more than 100
    long long experience = 0; // for the hero
};

// The chance that one card of this worth brings: `point` of its row in `cardList`.
int getSkillRate(const Value& skill, double point);
// What a card gives to the hero.
int experienceOf(const Value& card);

// The level at which a hero stays until he evolves, and the experience that he lacks for it.
int topLevel(const CardObject& hero);
long long getHeroExpToTopLevel(const CardObject& hero);
