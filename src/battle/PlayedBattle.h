#pragma once

#include "engine/data/Value.h"

// What a result screen may ask of the battle over which it lies.
class PlayedBattle {
public:
    virtual ~PlayedBattle() = default;

    virtual bool isBeastPoint() const = 0;
    virtual void review() = 0; // plays the same record from its first turn
    virtual void fightAgain(const Value& record) = 0; // takes over what this fight gave, then plays another one
    virtual void back() = 0; // takes over what it gave, and returns to the main screen
};
