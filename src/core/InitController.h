#pragma once

#include "core/BaseController.h"

// Fetches all that the player has, right after he has signed in.
class InitController : public BaseController {
public:
    // Fills the player's tables, then calls back. Nothing is filled when the reply is not whole.
    void start(Action then, Action failed);
    using BaseController::start;
    // At the end of the tutorial: tells of an award for the players of a test server.
    void testServerAward();

    // A lost reply does not mean that nothing was done. So all is fetched anew, without a word, once the server can
    // be reached, and the screens hear of it; if something had been done, the one on show is opened anew. Never beside
    // another request or a battle: what these bring would count twice, or get lost. Each request tells of itself.
    static void requestBegins();
    static void requestEnds(bool isLost);
    static void catchUpIfBehind(); // also at the end of a battle

private:
    void catchUp();
};

// Takes the reply apart; false when it lacks what every player has.
bool applyStartData(const Value& data);
