#pragma once

#include "engine/data/Value.h"

// The three teams of six, as every formula and every screen reads them.
struct Teams {
    static constexpr int Count = 3;
    static inline Value countTeams = Value::object(); // team number (1 to 3) -> place (0 to 5) -> CardObject
    static inline int curTeam = 1; // the one in use
    static inline Value lent; // shown in place of it for a while; see lendTeam()

    static Value current() { return lent.isNull() ? countTeams[curTeam] : lent; }
};
