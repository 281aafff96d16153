#pragma once

#include "Command.h"

#include <vector>

// A competition of the player with all rivals: who wins takes the place of whom he has beaten. Ranks count
// from 0, the best.
class Ladder {
public:
    // Each has a name, under which the player's file keeps it. He begins below all others.
    Ladder(Call& call, const char* name);

    std::size_t size() const { return _ids.size(); }
    // The id of who stands there; 0 is the player.
    Value at(std::size_t rank) const { return _ids[rank]; }
    std::size_t ownRank() const { return rankOf(0); }

    void climb(const Value& beaten); // stays where he is when that one stands below him

private:
    std::size_t rankOf(const Value& id) const;

    Call& _call;
    const char* _name;
    std::vector<Value> _ids;
};
