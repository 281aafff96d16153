#pragma once

#include "social/FamilyScreen.h"

// Who wants to join the player's guild. He looks at their teams, and lets them in or not.
class FamilyApplyPanel : public FamilyScreen {
public:
    explicit FamilyApplyPanel(Value applicants) : _applicants(std::move(applicants)) { }

    bool givesWayToItsLike() const override { return true; } // the new one has a newer list

    void updateData(const Value& applicants);
    void showTeam(const Value& applicant);
    void answer(const Value& applicant, bool isAccepted);

protected:
    void init() override;

private:
    const Value _applicants; // as they were when the screen opened
};
