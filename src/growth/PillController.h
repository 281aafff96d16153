#pragma once

#include "core/BaseController.h"

#include <string>

// A hero eats a pill. It is stored at once; the screen redraws when its effect has ended.
class PillController : public BaseController {
public:
    void eat(const std::string& hero, const Value& pill); // row of the pill's item
};
