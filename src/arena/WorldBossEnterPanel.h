#pragma once

#include "toolkit/BasePanel.h"

class Countdown;
class GameButton;

// The way to the world boss: he builds himself up out of ink and mill-work, and beneath him stands how long it is
// until he can be fought.
class WorldBossEnterPanel : public BasePanel {
public:
    // `time` until he comes, in seconds; `isLive` when he is there whatever the time says.
    explicit WorldBossEnterPanel(const Value& info);

    void addWorld(); // the player wants to fight

protected:
    void build() override;

private:
    void show();

    double _comes; // a moment of serverTime()
    bool _isLive;
    Ref<Countdown> _countdown;
};

// The boss in the lobby, strip by strip, with his name, and the button that leads to him.
class TeskarAniPanel : public BaseSprite {
public:
    explicit TeskarAniPanel(Action enter) : _enter(std::move(enter)) { }

protected:
    void build() override;

private:
    void addGears();
    void showName();
    void showButton();

    Action _enter;
    Ref<Image> _nameGround, _name;
    Ref<GameButton> _fight;
};

// The same strips above the fight, with embers between them.
class TeskarBossPanel : public BaseSprite {
protected:
    void build() override;
};
