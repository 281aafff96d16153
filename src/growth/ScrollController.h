#pragma once

#include "core/BaseController.h"

// Wins fragments of scrolls from other players, and raises scrolls by fragments or books. What a reply
// changes is stored here; the screens hear of it.
class ScrollController : public BaseController {
public:
    void initScrollOpp(const Value& fragment); // opens the list of those who can be fought for it
    void fight(const Value& opponent, const Value& fragment); // the one that was asked for last

    // `universal` fragments stand in for missing ones.
    void composeScroll(const Value& scroll, int universal);
    void eatSkillBook(const Value& scroll);
};
