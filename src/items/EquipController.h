#pragma once

#include "core/BaseController.h"

// Changes the equipment of the player. All ids are owned ones.
class EquipController : public BaseController {
public:
    // Puts `mount_id` on the hero `card_id`, a text, in place of `unmount_id`; 0: the place is empty.
    void takeup(const Value& fields);
    void putdown(const Value& fields); // `unmount_id`
    void strength(const Value& fields); // `id`, `type`: 1 by silver, 2 by gems, 3 by silver up to the player's level
    void refine(const Value& fields); // `id`, `type`: 1 once, 2 as far as the stones reach
    void JuexingEquip(const Value& fields); // `equip_id`: awakens once more
    void combineEquip(const Value& fields); // `id`: is smelted into a better piece
    void sell(const Value& fields); // `id`; asks the player first
};
