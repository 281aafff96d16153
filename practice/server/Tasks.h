#pragma once

#include "Player.h"

// How far the player has come in each achievement that has not been paid out yet.
Value taskRecords(const World& world, const Player& player);
