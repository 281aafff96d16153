#pragma once

#include "core/BaseController.h"

// Orders in the item shop and the score shop.
class ShopController : public BaseController {
public:
    // Asks what the player has bought so far, and opens the item shop on this tab. One that is on show
    // stays, and tells what is left.
    void initItemShop(const Value& type);
    void start(const Value& row, int count);
    using BaseController::start;

    void initScoreShop(); // the same for the score shop
    void scoreShoping(const Value& row);
};
