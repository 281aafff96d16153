#pragma once

#include "engine/data/Value.h"

// Heroes and summons change with each evolution, heroes also with each breakthrough. Every form has
// a row of its own in the static tables: its name, picture, rarity and skill stand there.

// The row of a hero's form. A breakthrough counts where the hero can have one, else the evolution.
Value formRow(const Value& cardId, int evoLevel = 0, int breakLevel = 0);
Value summonFormRow(const Value& summonId, int evoLevel = 0);
