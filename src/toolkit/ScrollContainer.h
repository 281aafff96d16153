#pragma once

#include "toolkit/BaseChooser.h"

#include <optional>
#include <set>

class GameSwitch;

// A window on a list, which follows the finger. While it is dragged its rows ignore taps; they hear
// the release that ends the drag first, and only then the container lets them act again.
//
// The middle of its upper edge is its place, and the axis of the list. A horizontal list begins at the
// left edge, and its rows lie half way between the upper and the lower one.
//
// Positions and speeds are in stage pixels, the window's size is in design units.
class ScrollContainer : public BaseSprite {
public:
    enum Path { SCROLL_X, SCROLL_Y };

    ScrollContainer(Ref<BaseChooser> list, double width, double height, Action touchFun = {});

    Ref<BaseChooser> scrollItem;
    double itemWidth = 0, itemHeight = 0; // taken from the list
    Path path = SCROLL_X; // as the list lies; SCROLL_Y glides, and springs back past either end
    bool isAllowMove = true; // false: the list stays where it is

    // The tutorial may darken all but one place, of this height in pixels; 0: it doesn't. Lists that are higher stand
    // still then: the player could drag away what he has to touch there, and would be shut in.
    static inline double onlyFreeHeight = 0;

    double correct() const { return _correct; }
    void setCorrect(double designUnits) { _correct = designUnits * design().scale; }
    void setCorrectHead(double designUnits); // where a horizontal list rests on its left
    // Arrows that show whether there is more. With `turnPages` they turn the pages, too.
    virtual void setRLSwitch(Ref<GameSwitch> right, Ref<GameSwitch> left, bool turnPages = false);
    void toTargetItem(int index);
    void moveToBottom();

protected:
    void build() override;

    // --- Steps that a subclass may replace.
    virtual void onUpdate(); // each step of the game
    virtual void addObj(Ref<BaseChooser> list);
    virtual void onTouch(const Touch& touch);
    virtual void onTouchBegin(const Touch& touch);
    virtual void moveOnX(const Touch& touch);
    virtual void moveOnY(const Touch& touch);
    virtual void endOnX(const Touch& touch);
    virtual void endOnY(const Touch& touch);

    virtual double restX() const; // where a release would leave a horizontal list
    void settle(double x); // slides the list to this x
    // The speed of a finger. What it went between the last step and its release counts no less than the
    // step before.
    double speedOf(double way, double before, const Touch& touch);
    void told() const; // calls touchFun

    Action touchFun;
    double scrollWidth, scrollHeigh; // the window in pixels
    double curX = 0, curY = 0; // the touch before
    double speedX = 0, speedY = 0; // pixels a step
    double moveDis = 0; // half of the last vertical drag
    double maxWidth = 0, maxHeight = 0; // of the list
    bool testEnd = false; // released, so it may spring back
    Ref<GameSwitch> rightSwitch, leftSwitch;

private:
    friend BaseChooser;

    bool canMove() const;
    void hear(const Touch& touch); // all touches on the list
    void stopDrag(Touch touch);
    void keepInReach(); // after the list has been filled anew

    double _correct = 0;
    std::optional<double> _correctHead;
    std::set<int> _fingers; // that lie on the list; the first one drags it
    std::optional<int> _dragFinger;
    double _moveTime = 0; // of the last motion
};

// A list with pages: it scrolls up and down within a page, and a swipe to the side turns it.
class ScrollTargetListContainer : public ScrollContainer {
public:
    using ScrollContainer::ScrollContainer;

    bool lockX = false, lockY = false;
    double stopX = 0; // where the list returns after a swipe

protected:
    void onTouch(const Touch& touch) override;

private:
    void turnPage(double way);
    double restX() const override { return stopX; }

    enum class Axis { Open, Horizontal, Vertical };
    Axis _axis = Axis::Open;
    Point beginPos;
};

// A strip that comes to rest on its nearest item.
class ScrollTargetContainer : public ScrollContainer {
public:
    using ScrollContainer::ScrollContainer;

    double endCorrectX = 0; // added to every resting place, in pixels
    void setRLSwitch(Ref<GameSwitch> right, Ref<GameSwitch> left, bool turnPages = false) override;

protected:
    double restX() const override;
    void endOnX(const Touch& touch) override;
    virtual void nextSwitch() { scrollItem->onPgDown(); }
    virtual void previousSwitch() { scrollItem->onPgUp(); }
    int nearestItem() const;
};

// The same, telling which item it settles on.
class ScrollTargetPointContainer : public ScrollTargetContainer {
public:
    ScrollTargetPointContainer(Ref<BaseChooser> list, double width, double height, Action touchFun = {},
        std::function<void(int index)> endFun = {});

protected:
    void endOnX(const Touch& touch) override;

private:
    std::function<void(int)> _endFun;
};

// The strip of heroes: a short swipe turns the page.
class ScrollTargetHeroContainer : public ScrollTargetContainer {
public:
    using ScrollTargetContainer::ScrollTargetContainer;

protected:
    void onTouchBegin(const Touch& touch) override;
    double restX() const override { return endCorrectX; }
    void endOnX(const Touch& touch) override;
    void nextSwitch() override;
    void previousSwitch() override;

private:
    Point beginPos;
};
