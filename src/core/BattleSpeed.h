#pragma once

// How fast battles play. The battle player writes it; tweens, list slides and frame clips read it
// when they start. A sign-out sets all of it back: battleSpeed() = {}.
struct BattleSpeed {
    double speed = 1; // multiplies times: 1 outside battles, smaller is faster
    int curSpeedSet = 1; // the step that the player chose, kept from battle to battle
    int maxSpeedSet = 3;
};

inline BattleSpeed& battleSpeed()
{
    static BattleSpeed chosen;
    return chosen;
}
