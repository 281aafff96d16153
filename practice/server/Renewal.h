#pragma once

#include "Command.h"

// What begins anew for a player with each day, or with each week, on Monday. The file of a feature says it in a line:
//
//     const Renewal meals(Renewal::Day, [](Call& call) { call.player.state.remove("beast_meals"); });
//
// It happens before his first command of the day, also while he stays signed in over midnight.
class Renewal {
public:
    enum Period { Day, Week };

    Renewal(Period period, void (*begin)(Call&));

    // Begins all that is due.
    static void carryOut(Call& call);
};
