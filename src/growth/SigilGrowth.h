#pragma once

// How far experience lifts a sigil.
struct SigilGrowth {
    int level;
    int exp; // within that level
    int needed; // to pass it; 0: there is no further level
};

// A level is passed only by more than it needs. `exp` counts from the beginning of `level`.
SigilGrowth growSigil(int quality, int level, int exp);
