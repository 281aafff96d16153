#pragma once

#include "Fight.h"
#include "Player.h"

// The team with which the player fights, with its supports and beast.
LineUp currentTeam(const Player& player);

// It meets a rival's. The same two fight in the same way each time, so a fight can be shown once more.
Fight fightRival(const World& world, const Player& player, const Value& rival);
