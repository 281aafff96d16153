#pragma once

#include "core/BaseController.h"

#include <string_view>

// Changes what skills the player's heroes have, and how strong they are. The places are those of SkillPlace.
class SkillController : public BaseController {
public:
    // Feeds heroes, by their owned ids, to a slay skill. Its owner gains experience: `addExp` of the reply.
    void combine(const Value& skill, const Value& heroes);

    void getCardSkill(const Value& hero); // opens the list of all slay skills that he has learned
    void setCardSkill(const Value& hero, const Value& skill);

    void setCardActPasSkill(const Value& hero, const Value& scroll, std::string_view place);
    void DownCardActPasSkill(const Value& hero, std::string_view place); // takes a scroll off

    void unLock(const Value& hero, const Value& cost); // his second passive place
};
