#pragma once

#include "core/BaseController.h"

// Changes the equipment of the player. All ids are owned ones.
class EquipController : public BaseController {
public:
    void JuexingEquip(const Value& fields); // `equip_id`: awakens once more
    void combineEquip(const Value& fields); // `id`: is smelted into a better piece
};
