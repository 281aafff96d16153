#pragma once

#include "beasts/BeastController.h"
#include "toolkit/BasePanel.h"

class Backdrop;
class BeastBar;
class BeastObject;
class ScrollTargetPointContainer;

// The player's beasts, side by side. The one in view can be fed, a few meals a day, and sent to battle
// with the team; from here beasts pass on their experience, or are sealed into heroes.
class BeastPanel : public BasePanel {
public:
    BeastPanel() : BasePanel(0, 488) { }

    static inline int growCount = 0; // meals of today
    static inline bool isInformed = false; // about them, since the sign-in or a lost meal

protected:
    void build() override;
    void dataChanged(std::string_view what) override;

private:
    void show();
    void addStrip();
    void addValues();
    void addMeals();
    void addWays();

    void showBeast(int place);
    void refresh();
    void showGrown();
    void showBattleButton(bool isInBattle);

    void feed(BeastController::Meal meal);
    void offerWholeDay();
    void sendMeal(const std::string& beast, BeastController::Meal meal);
    void mealEaten(const Value& reply);
    void addEffect();
    void showGrowValue(int value, double textSize);
    void changeBattleBeast(bool isUp);

    int mealsLeft() const { return _totalCount - growCount; }
    Ref<BeastObject> current() const;

    std::string _current; // the beast in view
    int _totalCount = 0; // meals a day
    Ref<Backdrop> _ground;
    Ref<ScrollTargetPointContainer> _strip;
    Ref<BeastBar> _progress;
    Ref<QuadText> _exp, _level, _bonus, _life, _mealsLeft;
    Ref<GameButton> _up, _down;
};
