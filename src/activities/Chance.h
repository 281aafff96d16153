#pragma once

#include "engine/data/Value.h"

// One of a list by chance, or null. The first and the last one come half as often as the others.
Value pickAny(const Value& list);
