#pragma once

#include "core/BaseController.h"

// Takes equipment apart for iron, and buys goods with it. Each call sends one command and stores what its
// reply brings.
class DecompositionController : public BaseController {
public:
    static constexpr int Iron = 2072000; // an item
    static int iron(); // how much the player has

    void decomposition(const Value& equips); // owned ids; the reply tells the iron won as `count`
    void enterShop(); // opens it, with its offers and how often each was taken
    void buyItem(const Value& offer, int cost); // the reply has an `award` unless nothing was sold
    void ifCanRefresh(); // the reply answers with a key of this name
};
