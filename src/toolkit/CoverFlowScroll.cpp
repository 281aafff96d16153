#include "toolkit/CoverFlowScroll.h"

#include "toolkit/GameAssetManager.h"

#include <cmath>

namespace {

// Design units.
constexpr double WindowLeft = 46, WindowTop = 219;
constexpr double WindowWidth = 580;
constexpr double WindowMargin = 30; // higher than a picture by this

// Pixels.
constexpr double Overlap = 6; // of pictures next to each other
constexpr double StackStep = 10;

constexpr double HalfTurn = 180;
constexpr double EdgeTurn = HalfTurn / 10; // of a picture at the edge of the stage
constexpr double FrontScale = 0.9;
constexpr double FlatTurn = 9; // up to here a picture keeps its size
constexpr double TurnedScale = 8; // divided by the turn

// How far the row must have left a picture before it goes on in the direction of the finger.
constexpr double LeaveToNext = 0.2, LeaveToPrevious = 0.5;
constexpr double SnapSpeed = 0.25; // of the way that is left, each step
constexpr double SnapEnd = 0.001;

} // namespace

void CoverFlowImage::setRotationY(double turn)
{
    _rotationY = turn;
    const double width = imageWidth(), height = imageHeight();
    const double narrower = std::abs(width * turn / HalfTurn);
    const double higher = height * (turn / HalfTurn) / 2;
    setCorner(TopLeft, {narrower, higher});
    setCorner(TopRight, {width - narrower, -higher});
    setCorner(BottomLeft, {narrower, height - higher});
    setCorner(BottomRight, {width - narrower, height + higher});

    const double wholeTurn = std::abs(std::trunc(turn));
    setScale(wholeTurn < FlatTurn ? FrontScale : TurnedScale / wholeTurn);
}

void CoverFlowImage::setTexture(Ref<Texture> texture)
{
    Image::setTexture(std::move(texture));
    resetCorners();
    _rotationY = 0;
}

CoverFlowScroll::CoverFlowScroll(const Value& dataArr, int init, std::function<void(const Value&)> callBack)
    : _callBack(std::move(callBack)), _currentIndex(init)
{
    for (const Value& item : dataArr.items())
        _items.push_back({item});
}

void CoverFlowScroll::build()
{
    BaseSprite::build();
    if (_items.empty())
        return;
    for (Item& item : _items) {
        item.source = GameAssetManager::getIMG(item.data["texture"].text());
        item.shown = item.source->texture();
    }
    _width = _items.front().source->width();
    _height = _items.front().source->height();
    _cards = put(make<BaseSprite>());
    turnTo(_currentIndex);

    const double scale = design().scale;
    setClip(Rectangle{WindowLeft * scale, WindowTop * scale, WindowWidth * scale, _height + WindowMargin * scale});
    once(DisplayEvent::AddedToStage, [this] { validateNow(); });
    on(DisplayEvent::EnterFrame, [this] { onStep(); });
    onTouch([this](const Touch& touch) { drag(touch); });
}

void CoverFlowScroll::validateNow()
{
    if (_items.empty() || !onStage())
        return;
    showPictures();
    announce();
}

// From the bottom up: the pictures on the right from the last to the nearest, then those on the left
// from the first to the nearest, which ends on top.
void CoverFlowScroll::showPictures()
{
    const double stageWidth = design().correctWidth, centre = stageWidth / 2;
    const double spacing = _width - Overlap;
    const int current = static_cast<int>(_currentIndex);

    _cards->disposeChildren();
    for (int i = 0; i < static_cast<int>(_items.size()); ++i) {
        const double way = i - _currentIndex;
        const bool slides = i == current || i == current + 1;
        const double places = slides ? way : std::copysign(1, way);
        const double x = centre + places * spacing + StackStep * (way + 1);
        if (x + _width <= 0 || x >= stageWidth)
            continue;
        auto picture = make<CoverFlowImage>(_items[i].shown);
        picture->moveTo(x, (design().correctHeight - _height) / 2);
        ::rePivot(*picture);
        picture->setRotationY((x - centre) / centre * EdgeTurn);
        _cards->addChildAt(picture, way > 0 ? 0 : _cards->childCount());
    }
}

void CoverFlowScroll::announce()
{
    const int current = static_cast<int>(_currentIndex);
    if (current != _currentIndex || current == _announced)
        return;
    _announced = current;
    if (_callBack)
        _callBack(_items[current].data);
}

void CoverFlowScroll::onStep()
{
    bool changed = _snaps;
    for (Item& item : _items) {
        changed |= !(item.shown == item.source->texture());
        item.shown = item.source->texture();
    }
    if (changed)
        validateNow();
    if (!_snaps)
        return;
    _currentIndex += (_target - _currentIndex) * SnapSpeed;
    if (std::abs(_target - _currentIndex) <= SnapEnd) {
        _currentIndex = _target;
        stopSnap();
    }
}

void CoverFlowScroll::drag(const Touch& touch)
{
    const double centre = design().correctWidth / 2;
    const double position = (toLocal(touch.position).x - centre) / centre;
    if (touch.began() && !_finger) {
        stopSnap();
        _finger = touch.finger;
        _beginIndex = _currentIndex;
        _beginPosition = position;
    } else if (touch.finger != _finger) {
        return;
    } else if (touch.moved()) {
        _lastPosition = position;
        turnTo(_beginIndex - (position - _beginPosition));
        validateNow();
    } else if (!touch.began()) {
        _finger.reset();
        snap();
    }
}

void CoverFlowScroll::turnTo(double index)
{
    _currentIndex = std::clamp(index, 0.0, _items.size() - 1.0);
}

void CoverFlowScroll::snap()
{
    const double left = std::floor(_currentIndex), way = _currentIndex - left;
    _target = std::floor(_currentIndex + 0.5);
    if (_lastPosition < 0 && way > LeaveToNext)
        _target = left + 1;
    else if (_lastPosition > 0 && way > LeaveToPrevious)
        _target = left;
    _snaps = true;
}

void CoverFlowScroll::stopSnap()
{
    _snaps = false;
    _beginPosition = _lastPosition = 0;
    turnTo(_currentIndex);
    validateNow();
}
