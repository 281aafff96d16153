#pragma once

#include "growth/ThingRow.h"

// What a kind of soul can give: "Attack:  15~25" for each of its values.
std::string soulRanges(const Value& soul, std::string_view separator);

// A record of a SoulRow: `id`, `rare`, its rank, and `count`, which a single soul does without.
Value soulRecord(const Value& soul, int count = 0);

// A soul of the player, with its name in the colour of its rank. A tap picks it.
class SoulRow : public ThingRow {
public:
    SoulRow(int dataIndex, Value config, Action picked)
        : ThingRow(dataIndex, std::move(config)), _picked(std::move(picked))
    {
    }

protected:
    void build() override;
    void onTouchEnd(const Touch&) override { _picked(); }

private:
    Action _picked;
};
