#pragma once

#include "core/BaseController.h"

// Raises the summons of the player, and binds them to his heroes. Each of them is named by its owned id, a hero by
// his. Locking one is in core/Locks.h.
class SummonController : public BaseController {
public:
    // Levels, for gems.
    void SummonOne(const Value& summon) { raise("summon/summonUp", summon); }
    void SummonTen(const Value& summon) { raise("summon/summonUpTen", summon); }

    void summonStar(const Value& summon); // a star; the ninth one completes the break level
    void evolution(const Value& summon); // the next form

    // `place` counts the hero's places for summons from 0.
    void equipSummon(const Value& summon, const Value& hero, int place)
    {
        bind("summon/equipSummon", summon, hero, place);
    }
    void unequipSummon(const Value& summon, const Value& hero, int place)
    {
        bind("summon/unequipSummon", summon, hero, place);
    }
    void uplockposition(const Value& hero); // opens his next place

private:
    void raise(const char* command, const Value& summon);
    void bind(const char* command, const Value& summon, const Value& hero, int place);
};
