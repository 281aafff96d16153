#pragma once

#include "engine/data/Value.h"

#include <unordered_set>

// Which of the player's heroes are in use. It looks once at everything, when it is made: make one for
// each refresh of a list, not for each row.
//
//     const BusyCards busy;
//     DataModel::roleCardList.each([&](std::string_view, const Value& hero) {
//         if (busy.isFree(hero))
//             ...                     // may be fed, dissolved, sold or used up as material
//     });
class BusyCards {
public:
    BusyCards();

    // Not locked, no fusion card, in none of the three teams, in no fusion card, and without a summon.
    // Support heroes may be free.
    bool isFree(const Value& card) const;
    bool supports(const Value& ownedCardId) const; // stands in the support line-up

private:
    std::unordered_set<int> _bound, _supporting; // owned card ids
};
