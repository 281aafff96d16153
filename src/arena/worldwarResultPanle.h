#pragma once

#include "toolkit/BaseSprite.h"

// A sheet in front of the tower, in place of the whole screen, until the player has read it.
class TowerSheet : public BaseSprite {
public:
    // In place of an older one of its class. `panel` has its origin in the middle between the bars.
    void showOver(BaseSprite& panel);

protected:
    void build() override;
};

// How a floor was won: in how many turns, for how much score and how many stars, and what comes next. The player
// can watch the fight once more.
class worldwarResultPanle : public TowerSheet {
public:
    explicit worldwarResultPanle(Action replay) : _replay(std::move(replay)) { }

protected:
    void build() override;

private:
    const Action _replay;
};

// What five floors have brought.
class worldwarAccountPanel : public TowerSheet {
public:
    explicit worldwarAccountPanel(Value fight) : _fight(std::move(fight)) { }

protected:
    void build() override;

private:
    const Value _fight; // the server's reply to the last of them
};
