#pragma once

#include "core/BaseController.h"
#include "toolkit/BaseSprite.h"

// What a new player sees of the tutorial: somebody explains the step, then everything is dark but
// the place to touch.
class GuildeMark : public BaseSprite {
protected:
    void build() override;

private:
    void talk();
    void showHand();
    void showHole();
    void darken(double x, double y, double width, double height);
    void holdLists() const; // those that reach beyond the hole

    Value _step; // row of `guideList`
    int _sentence = 0;
    double _holeHeight = 0; // pixels; 0: not there yet
    Ref<DisplayObject> _cover, _bubble, _hand;
};

// Tells the server how far the player is. Whatever it answers changes nothing, and a report that was lost
// or refused is no news for the player: a box would lie over the place that he has to touch.
class GuideController : public BaseController {
public:
    void start(const Value& step) override
    {
        tellsPlayer = false;
        call("init/guide", {}, step);
    }
};
