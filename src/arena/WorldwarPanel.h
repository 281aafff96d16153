#pragma once

#include "toolkit/BasePanel.h"

class Backdrop;
class BaseChooser;

// The floors of the tower. Each has three guards, of whom the player fights one; the strongest are worth the most
// score. After some floors he buys a blessing for it instead, before he can go on. The result of a won floor lies
// over the screen.
class WorldwarPanel : public BasePanel {
public:
    WorldwarPanel() : BasePanel(0, 488) { }

    void dataChanged(std::string_view what) override;
    bool staysOpen() const override { return true; }

    void addMainPanel(); // the floor
    void addChoosePanel(); // the blessings on offer
    void updateData(); // redraws the floor
    void addResultPanel();
    void addAccountPanel(const Value& fight);

protected:
    void build() override;

private:
    void show();
    BaseSprite& changeView(bool isFloor, const char* plate, const char* title);
    void addFigures(BaseSprite& view);

    Ref<BaseSprite> _view; // one of the two
    bool _isOnFloor = false;
    Ref<Backdrop> _ground; // of the floor
    Ref<GameButton> _exit, _ranking;
    Ref<BaseChooser> _guards;
    Ref<QuadText> _floor, _best, _rewardIn, _total, _score;
    std::vector<Ref<QuadText>> _blessings; // attack, defence, life and energy
};
