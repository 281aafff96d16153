#pragma once

#include "core/BaseController.h"

// Saves a team; what is sent comes from teamSave().
class TeamController : public BaseController {
public:
    void setTeam(const Value& team); // one of the three main ones, with which the player then fights
    void setFormTeam(const Value& team); // of the ranked mode; the reply tells all three
};
