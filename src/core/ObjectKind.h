#pragma once

#include "engine/data/Value.h"

enum class ObjectKind { Card, Equip, ScrollPiece, Jewel, Item, Gold, Gem, Energy, Point, Honor, LineupPoint, None };

// What an id names: a hero card, a piece of equipment, a currency ("gold") ... In lists of costs the
// ids of items reach further.
ObjectKind kindOfId(const Value& id, bool inCostList = false);
