#pragma once

#include "battle/PlayerResult.h"
#include "hub/TouchShield.h"
#include "toolkit/PickerPanel.h"

class CardObject;
class GameProgressBar;

// The player feeds heroes to the slay skill of another one, who also gains experience. He marks them in
// the list, and reads above it what that would cost and bring.
class SkillCombinePanel : public PickerPanel {
public:
    explicit SkillCombinePanel(const Value& skill); // the owned one

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& hero) override;
    void leave() override;

private:
    void listFromTop();
    void toggle(const Value& hero);
    void showFigures();
    void showLevel();

    void ask();
    void feed();

    // --- What the player sees when it has worked.
    void celebrate(const std::vector<Value>& eaten);
    void sendTrails(const std::vector<Value>& eaten);
    void step(); // of the bar that fills

    Value _skill;
    Ref<CardObject> _hero; // whose skill it is
    std::vector<Value> _chosen; // in the order in which they were marked
    Ref<QuadText> _count, _silver, _chance, _missing, _skillLevel, _level;
    Ref<GameProgressBar> _exp;
    LevelGain _gain = LevelGain::ofHero(1, 0, 0);
    int _levelBefore = 0;
    TouchShield _shield;
};
