#pragma once

#include "core/BaseController.h"

#include <string>

// Gift codes, and gifts to friends.
class PayController : public BaseController {
public:
    enum class Code { Taken, UsedBefore, Unknown };

    void cdkeyUse(const std::string& code, std::function<void(Code)> answered);
    void sendFriendGift(const std::string& player);
};
