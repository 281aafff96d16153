#include "activities/Chance.h"

#include <cmath>
#include <random>

Value pickAny(const Value& list)
{
    static std::mt19937 dice(std::random_device{}());
    if (list.empty())
        return {};
    const double place = std::uniform_real_distribution(0.0, 1.0)(dice) * static_cast<double>(list.size() - 1);
    return list[static_cast<int>(std::floor(place + 0.5))];
}
