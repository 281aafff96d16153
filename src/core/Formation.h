#pragma once

#include "core/records/BaseObject.h"

#include <string>

// One of the four formations of the ranked mode: what the player has made of it, and what its table row
// says. It has six places, 0 to 2 in the front line and 3 to 5 behind them.
struct Formation {
    static constexpr int All = 4, Places = 6, TopLevel = 5;

    int index = 0; // 0 to 3

    bool isOpen() const { return record()["status"].toInt() == 1; }
    int level() const { return BaseObject::toLevel(record()["level"]); }
    int placeLevel(int place) const { return BaseObject::toLevel(record()["formation"][place]); }
    int refineLevel(int place) const { return BaseObject::toLevel(record()["refine_level"][place]); }
    int topRefineLevel() const { return static_cast<int>(row()["Refine"].size()); }

    // How its picture of a family is called: "form_f" -> "form_f1".
    std::string picture(const std::string& family) const { return family + std::to_string(index + 1); }

    Value record() const; // as the server tells it
    Value row() const;
};
