#pragma once

#include "core/BaseController.h"

#include <string>

// What the player does with his beasts. Replies change `roleBeastList`, which holds all that he owns.
class BeastController : public BaseController {
public:
    enum class Meal { Normal, Rich, WholeDay }; // for silver, for gems, or one after the other for silver

    void getBeastInfo(); // then opens the beast screen
    void upBeast(const std::string& beast); // it goes to battle with the team
    void downBeast();
    void grow(const std::string& beast, Meal meal);
};
