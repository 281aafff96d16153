#pragma once

class Value;

// The game server's time in seconds since 1970. All waits and moments of the game count from it, not
// from the device's clock, which players set as they like; it goes on while the client sleeps.
double serverTime();

// A wait in whole seconds: none when it is over, and all that an int holds for what never ends.
int secondsLeft(double seconds);

// What the clock of the main screen shows: seconds since midnight where the server stands. And the day there,
// counted from 1970.
double serverTimeOfDay();
int serverDay();

// Each reply that says when it was written sets the time anew, and may begin a day; null says nothing.
void setServerTime(const Value& seconds);
