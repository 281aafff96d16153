#pragma once

#include "core/BaseController.h"

// Fights and sweeps of the fusion trials, and the heroes that form a fusion card.
class CombinedcardController : public BaseController {
public:
    void groupFight(const Value& data); // id
    void sweepFight(const Value& data); // id, num; the callback gets the result
    void saveGroup(const Value& data); // id: the owned fusion card; group: the owned ids of its members
};
