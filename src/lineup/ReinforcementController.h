#pragma once

#include "core/BaseController.h"

// The support heroes behind the teams. After each change their board opens.
class ReinforcementController : public BaseController {
public:
    void getAllReinforcement();
    void changeReinforcement(const Value& place, const Value& ownedCard); // `place` has `pos` and `type`
    void deleteReinforcement(const Value& pos);
};
