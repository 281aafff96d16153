#pragma once

#include "Player.h"

// How long the player still has to wait in the mines of both kinds, as of now: it is part of what he gets on entering.
void tellMineWaits(const Player& player);
