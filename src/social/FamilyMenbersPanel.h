#pragma once

#include "social/FamilyScreen.h"

// Everybody in the player's guild, and below them the player himself. A portrait leads to the team of its member
// and to what the player may do with him.
class FamilyMenbersPanel : public FamilyScreen {
public:
    explicit FamilyMenbersPanel(Value members) : _members(std::move(members)) { }

    bool givesWayToItsLike() const override { return true; } // the new one has a newer list

    void update(const Value& members);
    void showManager(const Value& member);

protected:
    void init() override;

private:
    void addOwnRow();

    const Value _members; // as they were when the screen opened
};
