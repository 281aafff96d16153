#pragma once

#include "Command.h"

// Adds the player's place in the ranked mode to a reply: `ranklist` with the best three and those whom he may
// challenge, and `lineup`, his own record.
void tellRanks(Call& call);
