#pragma once

#include "core/BaseController.h"

// Sets jewels into the sockets of equipment, and feeds one with others. All ids are owned ones.
class JewelController : public BaseController {
public:
    void jewel_mount(const Value& fields); // `id` of the piece, `jewl_id`
    void jewel_unmount(const Value& fields); // the same
    void jewel_eat(const Value& fields); // `id` of the fed jewel, `eat_ids`: four, 0 for none
};
