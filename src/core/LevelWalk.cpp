#include "core/LevelWalk.h"

LevelWalk walkLevels(const Value& rows, std::string_view column, int exp)
{
    LevelWalk walk{1, exp};
    for (;;) {
        const int needed = rows[walk.level][column].toInt();
        if (needed <= 0 || walk.rest < needed || rows[walk.level + 1].isNull())
            return walk;
        walk.rest -= needed;
        ++walk.level;
    }
}
