#pragma once

#include "core/BaseController.h"

// The events in which players get something for topping up, spending, coming back or exchanging.
class ExpActiveController : public BaseController {
public:
    void getActiveBtn(); // and opens their screen
    void getActiveInfo(); // for the main screen, where nobody has asked for them
    void getAward(const Value& event);
    void initList(const Value& fields) { sendObject = fields; } // sends nothing
};
