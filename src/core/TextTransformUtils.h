#pragma once

#include "engine/data/Value.h"

#include <string>

// A text of the game by its number. Names between percent signs are filled in from `values`; "0"
// stands for what is missing or empty. Without values the text comes as it is.
std::string getText(int textId, const Value& values = {});

// 9999, 10K, 12M: large numbers in few characters.
std::string shortNumber(double number);
// The same for what competitions pay and count: 10000, 10K, 12M. Each has its own limit for thousands.
std::string shortNumber(unsigned number, unsigned mostInThousands);

namespace TimeFormat {
std::string getTimerString(int seconds); // 01:01:01
// The device's offset from UTC: 8 for +0800, 5.3 for +0530.
double getClintZone();
}
