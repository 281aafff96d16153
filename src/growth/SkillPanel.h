#pragma once

#include "toolkit/BaseHeroPanel.h"

// The slay skill of a hero: what it does now, and what the next level would make of it. From here the
// player feeds it or takes another one.
class SkillPanel : public BaseHeroPanel {
public:
    explicit SkillPanel(const std::string& hero);

protected:
    SkillPanel(const std::string& hero, std::string_view place, std::string_view tip);

    void build() override;
    virtual void raise(); // the two buttons
    virtual void change();

    Value _hero;
    std::string _place; // of SkillPlace
    Value _record; // what the hero has there; null: nothing

private:
    void showSkill();
    void showValue(const Value& skill, int level);

    std::string _tip; // name of a setting
};

// The same of a scroll that he wears.
class WornScrollPanel : public SkillPanel {
protected:
    WornScrollPanel(const std::string& hero, std::string_view place) : SkillPanel(hero, place, "skill_act_pas_tipInfo")
    {
    }

    void raise() override;
    void change() override;
};

class MainSkillPanel : public WornScrollPanel {
public:
    explicit MainSkillPanel(const std::string& hero);
};

class PassiveSkillPanel : public WornScrollPanel {
public:
    PassiveSkillPanel(const std::string& hero, int index); // 1: the first passive place, 2: the second
};
