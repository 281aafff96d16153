#pragma once

#include "toolkit/BaseSprite.h"

class Value;

// Draws a sigil into a cell, around its middle: the slot with its sign, its name in the colour of its
// quality, and its level. Without a sigil the slot is empty.
void putSigil(BaseSprite& cell, const Value& sigil);

// The pitch of such cells in a grid, in design units.
constexpr double SigilWidth = 125, SigilHeight = 120;
constexpr int SigilsInLine = 5;
