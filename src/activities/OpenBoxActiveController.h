#pragma once

#include "core/BaseController.h"

// The event of the lucky boxes.
class OpenBoxActiveController : public BaseController {
public:
    static inline Value state; // as the server has told it last; null: the screen asks for it

    void getData(); // and opens its screen, or renews it
    void openbox(const Value& order);
};
