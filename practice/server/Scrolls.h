#pragma once

#include "Command.h"

// Teaches a scroll to the player, or raises the one that he has, and answers its record.
Value raiseScroll(Call& call, const Value& id, int levels);
