#pragma once

#include "Fight.h"
#include "Player.h"

// The team with which the player fights, with its supports and beast.
LineUp currentTeam(const Player& player);
