#pragma once

#include "core/BaseController.h"

// Takes from each successful reply what concerns the whole client, before anybody else sees it: the
// player's new record, new mail and achievements, the recharge total, broadcasts.
class ResultController : public BaseController {
public:
    bool isOvertaken = false; // a later request was answered first
    void start(const Value& data = {}) override;
};
