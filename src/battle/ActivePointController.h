#pragma once

#include "core/BaseController.h"

// Fights of the hero trials and of the stages that are open at certain times, and those times.
class ActivePointController : public BaseController {
public:
    void fight(const Value& data); // id
    void heroFight(const Value& data); // id
    void getActivePointTimer(const Value& data = {}); // opens the list of what is open now
};
