#pragma once

#include "toolkit/BaseSprite.h"

// The banner of a result: VICTORY or DEFEAT flies in, then rays and torn cloth appear behind it.
class FightResultEffect : public BaseSprite {
public:
    explicit FightResultEffect(bool isWin = true) : _isWin(isWin) { }

protected:
    void build() override;

private:
    bool _isWin;
};
