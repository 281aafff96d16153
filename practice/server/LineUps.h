#pragma once

#include "Player.h"

// The player's three ranked teams, as the client gets them: team (1 to 3) -> place -> card.
Value rankedTeams(const Player& player);
