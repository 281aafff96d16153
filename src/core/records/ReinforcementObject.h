#pragma once

#include "core/records/BaseObject.h"

// A place behind the teams. Its hero supports those who fight; the commander in place 0 supports all.
class ReinforcementObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    std::string type = "normal"; // or "commander"
    unsigned pos = 1;
    Value card; // CardObject

    bool isCommander() const { return type == "commander"; }

    // Puts an owned card into a place of the player's table, instead of the one that stands there. A card
    // that he does not own leaves the place empty.
    static void take(const Value& pos, const Value& type, const Value& ownedCard);

    FIELDS(ReinforcementObject, BaseObject, type, pos, card)
};
