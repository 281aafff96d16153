#pragma once

#include "core/BaseController.h"

#include <string>

// The second way to pay, for editions that are not sold through the device's store. No payment service stands
// behind it yet, so a purchase ends here: nothing is paid, and nothing is sent.
class PayPalplatform : public BaseController {
public:
    void pay(const Value& row); // of the recharge table
    std::string order; // by which the service would know the last purchase

    // For the service: what it tells of a purchase. `level` is JSON, and its `code` 1 means paid.
    void read(const std::string& level);
};

PayPalplatform& payPalplatform();
