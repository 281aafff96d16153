#pragma once

#include "World.h"

#include <vector>

// One side of a fight. Fighters are rows with `place`, `card_id` and `level`; those of a player also have
// `id`, `evo_level` and `role_curSkin`.
struct LineUp {
    std::vector<Value> fighters;
    Value supports = Value::list(); // {card: a row of card_list}
    Value beast = Value::list(); // its id and experience, or empty
};

struct Fight {
    bool isWon = false;
    int fallen = 0; // own fighters
    // What the client plays back: who begins, and each event in its order. `left` tells how much life
    // everybody has in the end, by side and place; only tests read it.
    Value record;
};

// Fights it out. The same seed gives the same fight.
Fight fight(const World& world, const LineUp& own, const LineUp& foe, unsigned seed);
