#pragma once

#include "core/BaseController.h"

// The sets of heroes that the player has brought together, and the bonuses that he switches on for them.
class CardBookController : public BaseController {
public:
    void cardbookInit(); // then the card book opens
    // id: the set; action: "open" or "close". In the reply `res` tells whether the bonus counts now.
    void cardBookGroupAction(const Value& data);
};
