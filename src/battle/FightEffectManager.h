#pragma once

#include "engine/Geometry.h"
#include "engine/data/Value.h"

#include <functional>

class Container;

// Plays the visual effects of a battle. Each is a row of the table of effects: particles, a picture or
// a clip that grows, turns, fades and may shake the screen. Effects remove themselves, and keep their
// pace at every battle speed.
class FightEffectManager {
public:
    // An order to fly to a target.
    struct Travel {
        Point target;
        double speed = 0; // seconds on the way
        std::function<void()> callBack; // runs once, when the first effect has arrived
    };

    explicit FightEffectManager(Container& layer) : _layer(layer) { }

    // Plays all effects of a list at a point of the layer. `side` is 1, or -1 to turn them over.
    void effectDataHandler(const Value& effectIds, Point place, int side = 1);
    // The same on the way to a target. A list without any effect arrives at once.
    void effectDataHandler(const Value& effectIds, Point place, const Travel& para, int side = 1);

    double playTime() const { return _playTime; } // of the last list, in milliseconds

    static int random(int min, int max); // a whole number below `max`, unless both are equal

private:
    bool play(const Value& effectIds, Point place, const Travel* para, int side);

    Container& _layer;
    double _playTime = 0;
};
