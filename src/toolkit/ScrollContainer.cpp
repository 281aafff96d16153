#include "toolkit/ScrollContainer.h"

#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "toolkit/GameButton.h"

#include <cmath>

namespace {

// All in stage pixels and steps of the game.
constexpr double HorizontalDrag = 8;        // a single step this long makes the touch a drag
constexpr double VerticalDrag = 5;
constexpr double Friction = 0.2;
constexpr double StopTime = 20;             // milliseconds until a touch stops a gliding list
constexpr double SettleTime = 0.2;          // seconds
constexpr double SpringTime = 0.1;

constexpr double HorizontalGesture = 40;    // of a list with pages
constexpr double VerticalGesture = 15;
constexpr double ListSwipe = 80;
constexpr double HeroSwipe = 40;
constexpr double NewPageFrom = 272;

} // namespace

ScrollContainer::ScrollContainer(Ref<BaseChooser> list, double width, double height, Action touchFun) :
    scrollItem(std::move(list)), touchFun(std::move(touchFun)), scrollWidth(width * design().scale),
    scrollHeigh(height * design().scale)
{
}

void ScrollContainer::build()
{
    BaseSprite::build();
    setClip(Rectangle{-double(half(scrollWidth)), 0, scrollWidth, scrollHeigh});
    addObj(scrollItem);
    on(DisplayEvent::EnterFrame, [this] { onUpdate(); });
}

void ScrollContainer::addObj(Ref<BaseChooser> list)
{
    scrollItem = std::move(list);
    itemWidth = scrollItem->itemWidth;
    itemHeight = scrollItem->itemHeight;
    if (itemHeight == 0)
        scrollItem->setY(half(scrollHeigh));
    addChild(scrollItem);
    scrollItem->onTouch([this](const Touch& touch) { hear(touch); });
}

// Several fingers may lie on the list. The first one drags it, and the rows may act again when the
// last one has lifted.
void ScrollContainer::hear(const Touch& touch)
{
    if (touch.began()) {
        if (_fingers.empty())
            _dragFinger = touch.finger;
        _fingers.insert(touch.finger);
    }
    if (isAllowMove && touch.finger == _dragFinger)
        onTouch(touch);
    if (!touch.ended() && !touch.cancelled())
        return;
    _fingers.erase(touch.finger);
    if (_fingers.empty() && isAllowMove)
        scrollItem->itemTouchable = true;
}

void ScrollContainer::setRLSwitch(Ref<GameSwitch> right, Ref<GameSwitch> left, bool)
{
    rightSwitch = std::move(right);
    leftSwitch = std::move(left);
}

void ScrollContainer::setCorrectHead(double designUnits)
{
    _correctHead = designUnits * design().scale;
    scrollItem->setX(_correctHead);
}

void ScrollContainer::toTargetItem(int index)
{
    if (path == SCROLL_X)
        scrollItem->setX(-itemWidth * index + _correct);
    else
        scrollItem->setY(-itemHeight * index + _correct);
}

void ScrollContainer::moveToBottom()
{
    if (const double height = scrollItem->height(); height > scrollHeigh)
        scrollItem->setY(scrollHeigh - height);
}

void ScrollContainer::told() const
{
    if (touchFun)
        touchFun();
}

void ScrollContainer::onTouch(const Touch& touch)
{
    for (const auto& arrow : {rightSwitch, leftSwitch})
        if (arrow && !arrow->isOn())
            arrow->toOnState();
    if (touch.began())
        onTouchBegin(touch);
    else if (touch.moved())
        path == SCROLL_X ? moveOnX(touch) : moveOnY(touch);
    else
        path == SCROLL_X ? endOnX(touch) : endOnY(touch);
}

void ScrollContainer::onTouchBegin(const Touch& touch)
{
    testEnd = false;
    curX = touch.position.x;
    curY = touch.position.y;
    runLater(this, StopTime, [this] { speedY = 0; });
}

void ScrollContainer::moveOnX(const Touch& touch)
{
    const double way = touch.position.x - curX;
    curX = touch.position.x;
    maxWidth = scrollItem->width();
    if (std::abs(way) >= HorizontalDrag)
        scrollItem->itemTouchable = false;
    scrollItem->setX(scrollItem->x() + way);
    if (rightSwitch && scrollItem->x() < -maxWidth + scrollWidth / 2)
        rightSwitch->toOffState();
    else if (leftSwitch && scrollItem->x() > 2 * itemWidth)
        leftSwitch->toOffState();
    told();
}

void ScrollContainer::settle(double x)
{
    scheduler().tween(scrollItem.get(), SettleTime).moveTo(std::trunc(x), scrollItem->y()).onUpdate([this] { told(); });
}

void ScrollContainer::endOnX(const Touch&)
{
    const double rightEnd = -(maxWidth - scrollWidth / 2) + _correct;
    if (scrollItem->x() > _correctHead || scrollItem->width() <= scrollWidth)
        settle(_correctHead);
    else if (scrollItem->x() <= rightEnd)
        settle(rightEnd);
}

// The list itself moves with the next steps, at half the speed of the finger's last one.
void ScrollContainer::moveOnY(const Touch& touch)
{
    const double way = touch.position.y - curY;
    curY = touch.position.y;
    maxHeight = scrollItem->height();
    if (std::abs(way) >= VerticalDrag)
        scrollItem->itemTouchable = false;
    speedY = moveDis = way / 2;
    told();
}

void ScrollContainer::endOnY(const Touch&)
{
    maxHeight = scrollItem->height();
    const double lowest = std::trunc(-(maxHeight - scrollHeigh));
    const bool isShort = maxHeight <= scrollHeigh;
    if (scrollItem->y() > 0 || isShort || scrollItem->y() < lowest) {
        const double rest = scrollItem->y() > 0 || isShort ? 0 : lowest;
        scheduler().tween(scrollItem.get(), SpringTime, "easeOut").moveTo(scrollItem->x(), rest);
        testEnd = true;
    } else if (moveDis != 0) {
        testEnd = true;
    }
}

void ScrollContainer::onUpdate()
{
    if (speedY == 0)
        return;
    const double lowest = std::min(0.0, scrollHeigh - maxHeight);
    const double y = scrollItem->y(), beyond = y > 0 ? y : y < lowest ? y - lowest : 0;
    if (beyond == 0) {
        speedY -= std::copysign(Friction, speedY);
        if (std::abs(speedY) < 1)
            speedY = 0;
    } else if (testEnd) {
        // Still on its way out it is held back; else it returns.
        speedY = speedY * beyond > 0 ? speedY - beyond * 0.3 : -beyond * 0.2;
        if (std::abs(beyond) < 1)
            scrollItem->setY(y - beyond);
    }
    scrollItem->setY(scrollItem->y() + speedY);
}

// The first direction in which the finger goes far enough takes the whole gesture.
void ScrollTargetListContainer::onTouch(const Touch& touch)
{
    if (touch.began()) {
        onTouchBegin(touch);
        beginPos = touch.position;
        _axis = Axis::Open;
    } else if (touch.moved()) {
        const double aside = std::abs(beginPos.x - touch.position.x), along = std::abs(beginPos.y - touch.position.y);
        if (!lockX && _axis != Axis::Vertical && aside > HorizontalGesture) {
            _axis = Axis::Horizontal;
            moveOnX(touch);
        }
        if (!lockY && _axis != Axis::Horizontal && along > VerticalGesture) {
            _axis = Axis::Vertical;
            moveOnY(touch);
        }
    } else {
        if (_axis == Axis::Horizontal)
            turnPage(touch.ended() ? beginPos.x - touch.position.x : 0);
        else if (_axis == Axis::Vertical)
            endOnY(touch);
        _axis = Axis::Open;
    }
}

void ScrollTargetListContainer::turnPage(double way)
{
    if (std::abs(way) > ListSwipe) {
        scrollItem->moveTo(std::copysign(NewPageFrom, way), 0);
        way > 0 ? scrollItem->onPgDown() : scrollItem->onPgUp();
    }
    settle(stopX);
}

void ScrollTargetContainer::setRLSwitch(Ref<GameSwitch> right, Ref<GameSwitch> left, bool turnPages)
{
    ScrollContainer::setRLSwitch(right, left, turnPages);
    if (!turnPages)
        return;
    right->onTouch([this](const Touch& touch) {
        if (touch.ended())
            nextSwitch();
    });
    left->onTouch([this](const Touch& touch) {
        if (touch.ended())
            previousSwitch();
    });
}

// Half way between two items it goes on to the farther one.
int ScrollTargetContainer::nearestItem() const
{
    return (static_cast<int>(std::abs(scrollItem->x()) / itemWidth * 2) + 1) / 2;
}

void ScrollTargetContainer::endOnX(const Touch&)
{
    const int last = static_cast<int>(scrollItem->viewList.size()) - 1;
    const double x = scrollItem->x();
    const int item = x > 0 ? 0 : x < -itemWidth * last ? last : nearestItem();
    settle(std::trunc(-itemWidth * item) + endCorrectX);
}

ScrollTargetPointContainer::ScrollTargetPointContainer(Ref<BaseChooser> list, double width, double height,
                                                       Action touchFun, std::function<void(int)> endFun) :
    ScrollTargetContainer(std::move(list), width, height, std::move(touchFun)), _endFun(std::move(endFun))
{
}

void ScrollTargetPointContainer::endOnX(const Touch& touch)
{
    const int last = static_cast<int>(scrollItem->viewList.size()) - 1;
    const double x = scrollItem->x();
    const int item = x > 0                      ? 0
                     : x < -itemWidth * last ? static_cast<int>(scrollItem->width() / itemWidth)
                                             : nearestItem();
    ScrollTargetContainer::endOnX(touch);
    if (_endFun)
        _endFun(item);
}

void ScrollTargetHeroContainer::onTouchBegin(const Touch& touch)
{
    ScrollTargetContainer::onTouchBegin(touch);
    beginPos = touch.position;
}

void ScrollTargetHeroContainer::endOnX(const Touch& touch)
{
    const double way = touch.ended() ? beginPos.x - touch.position.x : 0;
    if (std::abs(way) > HeroSwipe) {
        scrollItem->setX(std::copysign(NewPageFrom, way));
        way > 0 ? scrollItem->onPgDown() : scrollItem->onPgUp();
    }
    settle(endCorrectX);
}

void ScrollTargetHeroContainer::nextSwitch()
{
    if (scrollItem->curPageIndex + 1 < scrollItem->totalPageNum)
        scrollItem->onPgDown();
}

void ScrollTargetHeroContainer::previousSwitch()
{
    if (scrollItem->curPageIndex > 0)
        scrollItem->onPgUp();
}
