#pragma once

#include "engine/data/Value.h"

#include <string>

// What the client believes to own and the server does not keep, or the other way round: an award that a screen has
// told of, but nobody has put into the bag. `kept` are the lists of the server, as the player gets them on entering.
// Empty when both agree.
std::string wrongBelongings(const Value& kept);
