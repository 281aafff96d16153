#pragma once

#include "toolkit/BaseSprite.h"
#include "toolkit/QuadBatchManager.h"

// The letters LEVEL UP!! hop one after the other, again and again.
class LevelUp : public QuadBatchManager {
public:
    void advance(double seconds) override;

protected:
    void build() override;

private:
    double _time = 0;
};

// Celebrates a new level: hopping letters under a shower of stars. It lasts until it is disposed, or
// for `time` seconds when that is above 0.
class LevelUpContainer : public BaseSprite {
public:
    explicit LevelUpContainer(double sx = 1, double sy = 1, double time = 0) : _sx(sx), _sy(sy), _time(time) { }

protected:
    void build() override;

private:
    double _sx, _sy, _time;
};
