#pragma once

#include "toolkit/Frames.h"

#include <string>
#include <vector>

// What rows tell about a hero, a piece of equipment, a stack of items, a jewel or a summoned friend of the
// player. Each takes the record that the data model holds.

Ref<GameFrame> ownedFrame(const Value& owned, OnTap onTap = OnTap::Explains);

// Equipment tells its refinements and awakenings too: "Reed Hood  +3  A+ 1".
std::string ownedName(const Value& owned);

// The equipment that a hero wears, by his owned card id; with 0, what nobody wears.
std::vector<Value> wornBy(const Value& hero);
