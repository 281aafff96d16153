#include "core/TextTransformUtils.h"

#include "core/DataModel.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <ctime>

namespace {

constexpr int FallbackText = 10000;
constexpr unsigned Thousand = 1000, Million = Thousand * Thousand;

} // namespace

std::string getText(int textId, const Value& values)
{
    Value row = DataModel::textTransform[textId];
    if (row.isNull())
        row = DataModel::textTransform[FallbackText];
    std::string text = row["info"].text();
    if (values.isNull())
        return text;

    // Percent signs pair from left to right. What is filled in is not looked at again.
    std::size_t from = 0;
    for (;;) {
        const auto first = text.find('%', from);
        const auto second = first == text.npos ? text.npos : text.find('%', first + 1);
        if (second == text.npos)
            return text;
        const Value value = values[text.substr(first + 1, second - first - 1)];
        const std::string shown = value.truthy() ? value.text() : "0";
        text.replace(first, second - first + 1, shown);
        from = first + shown.size();
        if (second == first + 1)
            return text;
    }
}

std::string TimeFormat::getTimerString(int seconds)
{
    seconds = std::max(seconds, 0);
    char text[32];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", seconds / 3600, seconds % 3600 / 60, seconds % 60);
    return text;
}

double TimeFormat::getClintZone()
{
    const std::time_t now = std::time(nullptr);
    char zone[8] = "+0000";
    std::strftime(zone, sizeof zone, "%z", std::localtime(&now));
    return Value(zone).toNumber() / 100;
}

std::string shortNumber(double number)
{
    const auto whole = [](double value) { return Value(std::trunc(value)).text(); };
    if (number >= 10 * Million)
        return whole(number / Million) + "M";
    return number >= 10 * Thousand ? whole(number / Thousand) + "K" : whole(number);
}

std::string shortNumber(unsigned number, unsigned mostInThousands)
{
    if (number <= 10 * Thousand)
        return std::to_string(number);
    return number > mostInThousands ? std::to_string(number / Million) + "M" : std::to_string(number / Thousand) + "K";
}
