#pragma once

#include "toolkit/BaseSprite.h"

#include <deque>
#include <string>
#include <vector>

class BottomIconView;
class GameText;

// The bar at the bottom: six buttons into the game, and a line of news above them. What the server
// broadcasts runs first.
class BottomPanel : public BaseSprite {
public:
    BottomPanel(double x, double y) : _posX(x), _posY(y) { }

    void refresh(); // lights up the button of the present screen

protected:
    void build() override;

private:
    void queueBroadcasts();
    void tick();
    void runBroadcasts();
    void runNews();
    void showNews();

    double _posX, _posY;
    std::vector<Ref<BottomIconView>> _buttons;

    Ref<BaseSprite> _lines;
    Ref<GameText> _news;
    Ref<BaseSprite> _broadcast;
    std::deque<std::string> _waiting;
    int _latest = -1; // the highest broadcast that was known when they were last queued
    int _newsIndex = 0;
};

// The arena and the line-up ranking, side by side above the bar.
class PvpActiveSprite : public BaseSprite {
protected:
    void build() override;
};
