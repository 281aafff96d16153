#pragma once

#include "engine/data/Value.h"

// Some items are pieces of a hero, and one of them is on offer for some days.

// The hero to whom an item's pieces belong, as row of `cardList`; null for other items.
Value heroOfChip(const Value& itemId);

// The hero whose pieces are on offer now; null without an offer.
Value guestHero();
int guestDaysLeft(); // 0: the offer is over
