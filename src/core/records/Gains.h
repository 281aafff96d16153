#pragma once

#include "engine/data/WholeNumber.h"

#include <string_view>
#include <vector>

// What rows of the tables add to the attributes, in the order of the rows. They are taken apart once,
// since a fight score asks for thirteen attributes; the tables must not change meanwhile.
class Gains {
public:
    void add(const Value& row)
    {
        if (row.isObject())
            row.each([&](std::string_view attribute, const Value& value) {
                _all.push_back({attribute, value.toNumber()});
            });
    }
    // Adds what all stages up to this one have given.
    void addReached(const Value& stages, int reached)
    {
        stages.each([&](std::string_view stage, const Value& row) {
            if (Value(stage).toInt() <= reached)
                add(row);
        });
    }

    // One after the other onto `sum`: another order would round differently.
    double sumOf(std::string_view attribute, double sum = 0) const
    {
        for (const Gain& gain : _all)
            if (gain.attribute == attribute)
                sum += gain.value;
        return sum;
    }
    // The same where each counts as a whole number.
    int wholeSumOf(std::string_view attribute) const
    {
        double sum = 0;
        for (const Gain& gain : _all)
            if (gain.attribute == attribute)
                sum += wholeNumber(gain.value);
        return wholeNumber(sum);
    }

private:
    struct Gain {
        std::string_view attribute; // lies in the row
        double value;
    };
    std::vector<Gain> _all;
};

// What grows with each level after the first. Where nothing stands at the start, nothing grows.
struct GrowingGains {
    Value start, growth;
    int level = 1;

    int operator[](std::string_view attribute) const
    {
        const double first = start[attribute].toNumber();
        if (first == 0)
            return 0;
        return wholeNumber(wholeNumber(first) + double(growth[attribute].toInt()) * (level - 1));
    }
};
