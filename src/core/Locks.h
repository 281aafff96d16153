#pragma once

#include "engine/data/Value.h"

// Locks a hero or a summoned friend of the player, or unlocks a locked one: nobody can sell or use up
// who is locked. The current panel then hears that "roleCardList" or "rolesummonlist" has changed.
//
//     onTap(*lock, [this] { cardLock(config["id"]); });
void cardLock(const Value& ownedCard);
void summonLock(const Value& ownedSummon);
