#pragma once

#include "core/BaseController.h"

// Buys looks for heroes, and tells the server which one a hero wears.
class SkinCardController : public BaseController {
public:
    void buySPSkin(const Value& ownedCard, const Value& look);
    void useCurChooseSkin(const Value& ownedCard, const Value& look);
};
