#pragma once

#include "core/BaseController.h"

// Free meals, and the cards for days in a row.
class NoodleController : public BaseController {
public:
    void initNoodle();
    void commitNoodle();
    void continuLoginGetAward(int index); // turns the card at this place
};
