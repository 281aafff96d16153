#pragma once

#include "Player.h"

// How far the player has come in each achievement that has not been paid out yet. Month cards pay once a day:
// `paid_cards`.
Value taskRecords(const World& world, const Player& player);

// Those that can be claimed now. A goal shows once the one before it has been paid.
Value reachedTasks(const World& world, const Player& player);

// The days that a month card still runs, as replies name them.
std::string daysOfCard(const Value& task);

// Whether today's sign-in and meal still wait for the player: part of what he gets on entering.
void tellDay(const Player& player);
