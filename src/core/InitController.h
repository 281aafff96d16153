#pragma once

#include "core/BaseController.h"

// Fetches all that the player has, right after he has signed in.
class InitController : public BaseController {
public:
    // Fills the player's tables, then calls back. Nothing is filled when the reply is not whole.
    void start(Action then, Action failed);
    using BaseController::start;
    // The same in the middle of the game, when a reply has been lost. Passes on the newest hero whom the player has
    // got without hearing of it; nothing changes when there is none.
    void findNewHero(std::function<void(const Value& hero)> found);
    // At the end of the tutorial: tells of an award for the players of a test server.
    void testServerAward();
};

// Takes the reply apart; false when it lacks what every player has.
bool applyStartData(const Value& data);
