#pragma once

#include "core/BaseController.h"

#include <string>

// What the player does with his beasts. Replies change `roleBeastList`, which holds all that he owns.
class BeastController : public BaseController {
public:
    enum class Meal { Normal, Rich, WholeDay }; // for silver, for gems, or one after the other for silver

    void getBeastInfo(); // then opens the beast screen
    void updateExperience(); // and today's meals, without a word to the player
    void upBeast(const std::string& beast); // it goes to battle with the team
    void downBeast();
    void grow(const std::string& beast, Meal meal);
    void getKillTop(const Value& stage); // who beat a beast
    void fight(const Value& stage);
    void beastSealToNinja(int beast, const std::string& hero, int method); // the callback hears whether it held
    void beastRemoveFromNinja(int beast, const std::string& hero);
    void initInherit(); // then opens the inheritance screen
    void beastInherit(const std::string& giver, const std::string& taker); // the callback gets the new experience
};
