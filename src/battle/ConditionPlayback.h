#pragma once

#include "battle/BattleTurn.h"

class BattleField;

// Buffs come, take effect and go; a beast may fly past.
void playBuff(BattleField& field, const Turn& turn);

// A dead fighter returns.
void playRebirth(BattleField& field, const Turn& turn);

// A fighter falls asleep, or wakes.
void playSleep(BattleField& field, const Turn& turn);
