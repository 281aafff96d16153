#pragma once

class Value;

// The game server's time in seconds since 1970. All waits and moments of the game count from it, not
// from the device's clock, which players set as they like; it goes on while the client sleeps.
double serverTime();

// What the clock of the main screen shows: seconds since midnight where the server stands. And when the next day
// begins there, by serverTime().
double serverTimeOfDay();
double nextServerDay();

// Each reply that says when it was written sets the time anew; null says nothing.
void setServerTime(const Value& seconds);
