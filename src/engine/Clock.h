#pragma once

#include "engine/Object.h"

#include <functional>

// Steps of the game's logic in a second, whatever the screen does.
inline constexpr double StepsPerSecond = 60;
inline constexpr double StepTime = 1 / StepsPerSecond;

// The application's clock in seconds. It stands still in the background. Tests turn it by hand.
double now();
void advanceClock(double seconds);

// The wall clock in seconds since 1970; tests may set it apart.
double wallTime();
void setWallTime(double secondsSince1970);

// Timers by the clock, in milliseconds; each is owned by an object and ends with it. The first
// tick comes after one interval, and 45 ms stay 45 ms on average whatever the step. `repeats` of 0
// means until stopped.
using TimerId = unsigned;
TimerId startTimer(Object* owner, double milliseconds, std::function<void()> tick, int repeats = 0);
TimerId runLater(Object* owner, double milliseconds, std::function<void()> action);
void stopTimer(TimerId id); // 0 and ended timers are fine
bool timerRuns(TimerId id);
void stepTimers(); // runs what is due; called once a step
