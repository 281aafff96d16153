#pragma once

#include "Command.h"

// Puts a letter into the player's mail box. He finds what its `award` lists, {thing: count}, when he claims it.
void post(Call& call, Value mail);
