#pragma once

#include "core/BaseController.h"

// Turns a hero of the player into another form of himself. The reply takes away what it has cost.
class EvolutionController : public BaseController {
public:
    static constexpr int GuideStep = 32; // of the tutorial, at which he evolves the first one

    void evolution(const Value& ownedCard);
    void breaklution(const Value& ownedCard); // a breakthrough
    void zuheevolution(const Value& ownedCard); // a fusion card is exchanged for a better one
};
