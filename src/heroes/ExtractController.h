#pragma once

#include "core/BaseController.h"

// Draws heroes, one or ten at a time, for gems or for points. What comes is the player's at once; then
// the screen that shows it opens.
//
// A player whose list of heroes is full is told so, and led to the shop.
class ExtractController : public BaseController {
public:
    // What draws are paid in, as the server counts it.
    enum Currency { Gems = 1, Points = 2 };

    static int price(Currency currency, int draws = 1);
    // When it is false, a box has said what the player lacks.
    static bool canPay(Currency currency, int draws = 1);

    void startOne(const Value& draw); // {type: Currency}
    void startTen();
    void startTenPoint();
};
