#pragma once

#include "core/BaseController.h"

#include <string>

// Wakes another bloodline in a place of a hero, for blood stones. `blood` of the reply is its id.
class BloodController : public BaseController {
public:
    static constexpr int BloodStone = 2042007; // item

    void Blood_refresh(const std::string& hero, int place);
};
