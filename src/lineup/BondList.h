#pragma once

#include "toolkit/BaseView.h"

// The bonds that a team completes, one below the other, or that there are none. A tap on one tells its story.
// Its place is the middle of its upper edge; it is 140 design units wide.
class BondList : public BaseSprite {
public:
    // What doesn't fit into the height is reached by scrolling. Without one the list takes what it needs.
    explicit BondList(Value team, double height = 0) : _team(std::move(team)), _height(height) { }

protected:
    void build() override;

private:
    const Value _team;
    const double _height;
};

// The name of a bond. In an overlay that closes at any touch, a tap on it keeps the overlay open.
class TeamCoopView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
