#pragma once

#include "core/BaseController.h"

// Finds sigils, feeds them to each other, and puts them on heroes. Each reply is stored at once; the
// screen redraws with the news of "roleSigilList". Its `callback` is for what it shows besides.
class SigilController : public BaseController {
public:
    void seekSigil(); // for silver, by the step on which the player stands
    void gemPoint(); // for gems, and lifts him
    static bool isSold(const Value& reply); // the find was not worth keeping, so the server has sold it
    void swallowSigil(int id, const Value& eaten);
    void mountSigil(int sigil, const std::string& hero, int place);
    void removeCardSigil(int sigil);

private:
    void seek(const std::string& command, int type);
};
