#pragma once

#include "battle/BattleTurn.h"

class BattleField;

// A fighter jumps at his target and strikes.
void playNormalAttack(BattleField& field, const Turn& turn);

// A fighter makes six hand signs, his face and the skill's name fly past, and then it happens: a rush,
// a blast over a whole side, or effects on each target.
void playSkill(BattleField& field, const Turn& turn);
