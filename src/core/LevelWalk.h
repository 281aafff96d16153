#pragma once

#include "engine/data/Value.h"

#include <string_view>

// How far experience reaches: each level needs what its row says, until the last row.
struct LevelWalk {
    int level;
    int rest; // gained within that level
};

LevelWalk walkLevels(const Value& rows, std::string_view column, int exp);
