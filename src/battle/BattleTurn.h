#pragma once

#include "battle/PlayerCard.h"

#include <functional>
#include <memory>
#include <vector>

// One entry of a battle record while it is played, with the fighters that it concerns.
struct BattleTurn {
    Value entry;
    Ref<PlayerCard> actor, defender; // null: the entry names no card
    std::vector<Ref<PlayerCard>> roleTargets; // on the side that acts
    std::vector<Ref<PlayerCard>> foeTargets; // on the other side

    bool isOwn() const { return entry["attacker"].same("role"); }
    // The player's attacks lead up the screen, those of the opponent down.
    int direction() const { return isOwn() ? 1 : -1; }
};

// Every animation that belongs to an entry holds it. When nobody does any more, the next entry begins:
// so each entry ends, whatever becomes of its animations.
using Turn = std::shared_ptr<const BattleTurn>;

// For the end of an animation after which the entry has nothing more to do.
inline std::function<void()> endOf(const Turn& turn)
{
    return [turn] {};
}
