#pragma once

#include "engine/data/Value.h"

// What a new player sees before his first look at the main screen.
class GameSwf {
public:
    // The record of the first battle. The client carries it itself, and the player always wins.
    static Value startInfo();
};
