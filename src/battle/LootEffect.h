#pragma once

#include "engine/Geometry.h"

#include <functional>
#include <memory>

class Container;

// What a dying opponent drops: pieces pop out, bounce on the ground and fly to the counters at the top
// of the screen. They need nobody to look after them.
class LootEffect {
public:
    // `effectCallBack` runs once, when more than `effecrNum` pieces have arrived. When the layer is
    // cleared before, it does not run.
    LootEffect(Container& layer, Point place, int effecrNum, std::function<void()> effectCallBack = {});

    void addCoinLoot() const;
    void addBoxLoot() const; // opens, and an item comes out
    void addSoulLoot() const; // of a won hero: a trail of light

private:
    struct Arrivals {
        int effecrNum;
        std::function<void()> effectCallBack;
    };

    std::function<void()> arrival() const;

    Container& _layer;
    Point _place;
    std::shared_ptr<Arrivals> _arrivals;
};
