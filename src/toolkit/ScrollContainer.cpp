#include "toolkit/ScrollContainer.h"

#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "toolkit/GameButton.h"

#include <cmath>

namespace {

// All in stage pixels and steps of the game.
constexpr double LongestTap = 15; // design units; a finger that goes farther drags, however slowly
constexpr double HorizontalDrag = 8; // a single step this long makes the touch a drag, too
constexpr double VerticalDrag = 5;
constexpr double Friction = 0.2;
constexpr double StopTime = 20; // milliseconds until a touch stops a gliding list
constexpr double SettleTime = 0.2; // seconds
constexpr double SpringTime = 0.1;

constexpr double HorizontalGesture = 40; // of a list with pages
constexpr double VerticalGesture = 15;
constexpr double ListSwipe = 80;
constexpr double HeroSwipe = 40;
constexpr double NewPageFrom = 272;

} // namespace

ScrollContainer::ScrollContainer(Ref<BaseChooser> list, double width, double height, Action touchFun)
    : scrollItem(std::move(list)), touchFun(std::move(touchFun)), scrollWidth(width * design().scale),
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
    scrollItem->window = this;
    itemWidth = scrollItem->itemWidth;
    itemHeight = scrollItem->itemHeight;
    path = itemHeight > 0 ? SCROLL_Y : SCROLL_X;
    if (path == SCROLL_X)
        scrollItem->setY(half(scrollHeigh));
    _fingers.clear();
    _dragFinger.reset();
    addChild(scrollItem);
    keepInReach();
}

bool ScrollContainer::canMove() const
{
    return isAllowMove && (onlyFreeHeight == 0 || onlyFreeHeight >= scrollHeigh);
}

// Several fingers may lie on the list. The first one drags it, and the rows may act again when the
// last one has lifted.
void ScrollContainer::hear(const Touch& touch)
{
    if (touch.began()) {
        if (_fingers.empty() && canMove())
            _dragFinger = touch.finger;
        _fingers.insert(touch.finger);
    }
    if (touch.moved()
        && std::hypot(touch.position.x - touch.start.x, touch.position.y - touch.start.y) > LongestTap * design().scale)
        scrollItem->itemTouchable = false;
    if (touch.finger == _dragFinger)
        canMove() ? onTouch(touch) : stopDrag(touch);
    if (!touch.ended() && !touch.cancelled())
        return;
    _fingers.erase(touch.finger);
    if (_fingers.empty())
        scrollItem->itemTouchable = true;
}

// A row is being pulled out of the list, which goes back to its place.
void ScrollContainer::stopDrag(Touch touch)
{
    _dragFinger.reset();
    speedX = speedY = moveDis = 0;
    touch.phase = TouchPhase::Cancelled;
    onTouch(touch);
}

void ScrollContainer::keepInReach()
{
    if (!_fingers.empty())
        return; // their release brings it back
    maxWidth = scrollItem->width();
    maxHeight = scrollItem->height();
    const double x = restX(), y = scrollItem->y();
    const double reachable = itemHeight > 0 ? std::clamp(y, std::min(0.0, scrollHeigh - maxHeight), 0.0) : y;
    if (x == scrollItem->x() && reachable == y)
        return;
    scheduler().removeTweens(scrollItem.get());
    speedY = 0;
    scrollItem->moveTo(x, reachable);
}

void ScrollContainer::setRLSwitch(Ref<GameSwitch> right, Ref<GameSwitch> left, bool)
{
    rightSwitch = std::move(right);
    leftSwitch = std::move(left);
}

void ScrollContainer::setCorrectHead(double designUnits)
{
    _correctHead = designUnits * design().scale;
    scrollItem->setX(*_correctHead);
}

void ScrollContainer::toTargetItem(int index)
{
    scheduler().removeTweens(scrollItem.get()); // it may still be settling elsewhere
    if (path == SCROLL_X)
        scrollItem->setX(-itemWidth * index + _correct);
    else
        scrollItem->setY(-itemHeight * index + _correct);
}

void ScrollContainer::moveToBottom()
{
    scheduler().removeTweens(scrollItem.get()); // it may still be settling or gliding elsewhere
    speedY = 0;
    maxHeight = scrollItem->height();
    if (maxHeight > scrollHeigh)
        scrollItem->setY(scrollHeigh - maxHeight);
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

double ScrollContainer::speedOf(double way, double before, const Touch& touch)
{
    const bool isSameStep = touch.time == std::exchange(_moveTime, touch.time);
    return isSameStep && way * before > 0 && std::abs(before) > std::abs(way) ? before : way;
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

double ScrollContainer::restX() const
{
    const double x = scrollItem->x();
    if (path != SCROLL_X)
        return x;
    const Rectangle rows = scrollItem->bounds();
    const double head = _correctHead.value_or(-scrollWidth / 2 - rows.x);
    return rows.width <= scrollWidth ? head : std::min(head, std::max(x, scrollWidth / 2 - rows.right() + _correct));
}

void ScrollContainer::endOnX(const Touch&)
{
    if (const double x = restX(); x != scrollItem->x())
        settle(x);
}

// The list itself moves with the next steps, at half the speed of the finger's last one.
void ScrollContainer::moveOnY(const Touch& touch)
{
    const double way = touch.position.y - curY;
    curY = touch.position.y;
    maxHeight = scrollItem->height();
    if (std::abs(way) >= VerticalDrag)
        scrollItem->itemTouchable = false;
    speedY = moveDis = speedOf(way / 2, speedY, touch);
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
    if (speedY == 0 || scrollItem->window.get() != this)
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
        else if (!lockY)
            endOnY(touch); // a tap may have stopped it on its way back
        _axis = Axis::Open;
    }
}

void ScrollTargetListContainer::turnPage(double way)
{
    if (std::abs(way) > ListSwipe) {
        scrollItem->moveTo(std::copysign(NewPageFrom, way), 0);
        way > 0 ? scrollItem->onPgDown() : scrollItem->onPgUp();
    }
    settle(restX());
}

void ScrollTargetContainer::setRLSwitch(Ref<GameSwitch> right, Ref<GameSwitch> left, bool turnPages)
{
    ScrollContainer::setRLSwitch(right, left, turnPages);
    if (!turnPages)
        return;
    right->act(whileAlive(this, [this] { nextSwitch(); }));
    left->act(whileAlive(this, [this] { previousSwitch(); }));
}

// Half way between two items it goes on to the farther one.
int ScrollTargetContainer::nearestItem() const
{
    return (static_cast<int>(std::abs(scrollItem->x()) / itemWidth * 2) + 1) / 2;
}

double ScrollTargetContainer::restX() const
{
    const int last = std::max(0, static_cast<int>(scrollItem->viewList.size()) - 1);
    const double x = scrollItem->x();
    const int item = x > 0 ? 0 : x < -itemWidth * last ? last : nearestItem();
    return std::trunc(-itemWidth * item) + endCorrectX;
}

void ScrollTargetContainer::endOnX(const Touch&)
{
    settle(restX());
}

ScrollTargetPointContainer::ScrollTargetPointContainer(
    Ref<BaseChooser> list, double width, double height, Action touchFun, std::function<void(int)> endFun)
    : ScrollTargetContainer(std::move(list), width, height, std::move(touchFun)), _endFun(std::move(endFun))
{
}

void ScrollTargetPointContainer::endOnX(const Touch& touch)
{
    const int last = static_cast<int>(scrollItem->viewList.size()) - 1;
    const double x = scrollItem->x();
    const int item = x > 0      ? 0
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
    settle(restX());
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
