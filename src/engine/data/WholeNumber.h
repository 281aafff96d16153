#pragma once

#include "engine/data/Value.h"

#include <cmath>

// The whole part of a number, wrapped to 32 bits as `Value::toInt` does it: the contents of the game
// may be of any size, and C++ leaves open what a plain cast makes of them.
inline int wholeNumber(double number)
{
    return number > -2147483649.0 && number < 2147483648.0 ? static_cast<int>(number) : Value(number).toInt();
}

// The same of what was reckoned with fractions: 100 refined by 0.15 are 115, though not quite in binary numbers.
inline int wholePart(double value)
{
    constexpr double closeEnough = 1e-6;
    return wholeNumber(value + std::copysign(closeEnough, value));
}

// A sum of fractions as it is meant: 21.8, though it is 21.799999999999997 in binary numbers.
inline double meantSum(double sum)
{
    constexpr double parts = 1e6;
    return std::round(sum * parts) / parts;
}
