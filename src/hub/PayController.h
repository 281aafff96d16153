#pragma once

#include "core/BaseController.h"

#include <string>

// Gift codes, gifts to friends, and what the player has paid.
class PayController : public BaseController {
public:
    enum class Code { Taken, UsedBefore, Unknown };

    void cdkeyUse(const std::string& code, std::function<void(Code)> answered);
    void sendFriendGift(const std::string& player);
    void checkReceipt(); // whether a payment has reached the game server; then his VIP level shows it
};
