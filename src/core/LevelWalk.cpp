#include "core/LevelWalk.h"

LevelWalk walkLevels(const Value& rows, std::string_view column, int exp)
{
    LevelWalk walk{1, exp};
    for (Value row = rows[walk.level];;) {
        const int needed = row[column].toInt();
        if (needed <= 0 || walk.rest < needed)
            return walk;
        row = rows[walk.level + 1];
        if (row.isNull())
            return walk;
        walk.rest -= needed;
        ++walk.level;
    }
}
