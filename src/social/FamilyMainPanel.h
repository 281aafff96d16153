#pragma once

#include "social/FamilyScreen.h"

// What a player sees who has no guild: what guilds are, and the ways to found one and to join one.
class FamilyMainPanel : public FamilyScreen {
protected:
    void init() override;

private:
    void create();
};
