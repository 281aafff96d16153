#pragma once

#include "toolkit/BaseSprite.h"

#include <vector>

// Shows over a screen what chests have given: one opens, and everything flies out of it to its place.
class ActiveBoxAward : public BaseSprite {
public:
    // `type`: 1 gold, 2 silver, 3 bronze. `awards` is a list of `id` and `count`; `closed` runs once, when the
    // player has put the reveal away.
    ActiveBoxAward(int type, Value awards, Action closed)
        : _type(std::to_string(type)), _awards(std::move(awards)), _closed(std::move(closed))
    {
    }

    // What flies out, in its order. Each thing comes alone where there is room for all of them, else each
    // award with its count.
    struct Shown {
        Value id;
        int count;
    };
    static std::vector<Shown> shownOf(const Value& awards);

protected:
    void build() override;

private:
    void open();
    void breathe();
    void fly(const Shown& award, int index, Point place);
    void landed();
    void close();

    const std::string _type;
    const Value _awards;
    Action _closed;
    Ref<Image> _light, _stars;
    int _inFlight = 0;
    double _rest = 0.4; // of the stars, before they fade again
    bool _isFading = true;
};
