#pragma once

#include "engine/data/Value.h"

// Fills the static tables of the data model from the game's data file: an object of named lists.
void fillStaticTables(const Value& file);
