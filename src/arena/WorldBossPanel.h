#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"

class Backdrop;
class BaseChooser;
class Countdown;
class GameButton;
class GameProgressBar;

// The fight against the world boss: how much life he has left, what the player has done to him and won by that, and
// who has dealt most damage. The player strikes, pays to strike again at once, or buys power. What others do shows
// every few seconds.
class WorldBossPanel : public BasePanel {
public:
    WorldBossPanel() : BasePanel(0, 425) { }

    void dataChanged(std::string_view what) override;

    static int waitPrice(int clearCount); // gems, by the setting "worldboss_clear_cd"
    static std::string rankText(int rank, unsigned damage);

protected:
    void build() override;

private:
    void show();
    void addFields();
    void addButtons();
    void update();
    void showWait(int left);
    void askForNews();
    void fight();
    void strike();
    void buyBuff();
    void addBuffEffect(int percent);

    Ref<Backdrop> _ground;
    Ref<Countdown> _wait;
    Ref<GameProgressBar> _life;
    Ref<BaseChooser> _tops;
    Ref<QuadText> _lifeText, _waitText, _damage, _rank, _coins, _attacks, _killer;
    Ref<GameButton> _fight, _fightNow;
    unsigned _newsTimer = 0;
    bool _isAsking = false;
};

// Who has dealt much damage, and how much in units of ten thousand.
class WorldBossTopView : public BaseView {
public:
    using BaseView::BaseView;

    static std::string damageText(unsigned damage);

protected:
    void build() override;
};
