#pragma once

#include "core/BaseController.h"

// The event of the lucky boxes.
class OpenBoxActiveController : public BaseController {
public:
    void getData(); // and opens its screen, or renews it
    void openbox(const Value& order);
};
