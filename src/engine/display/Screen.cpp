#include "engine/display/Screen.h"

#include "engine/Clock.h"
#include "engine/display/Painter.h"

#include <algorithm>
#include <cmath>

namespace {

// What begins so soon after a tap, and so close to it, is the second half of a double tap. Ways are parts of the
// screen's height.
constexpr double DoubleTapTime = 0.4; // seconds
constexpr double DoubleTapReach = 1 / 24.0;
constexpr double LongestTap = 1 / 64.0; // a finger that goes farther drags

// All objects that listen for frame events, on the stage or off it, in the order in which they
// began. Never destroyed: at the end of the program there may still be objects that know it.
std::vector<Weak<DisplayObject>>& frameListeners()
{
    static auto& listeners = *new std::vector<Weak<DisplayObject>>;
    return listeners;
}

}

struct Screen::Finger {
    struct Link {
        Weak<DisplayObject> object;
        bool began = false;
    };

    Touch touch;
    Weak<DisplayObject> target;
    std::vector<Link> chain; // the target, then each of its ancestors
    Part part;

    void move(TouchPhase phase, Point position, double time)
    {
        touch.phase = phase;
        touch.previous = touch.position;
        touch.position = position;
        touch.time = time;
    }

    // A handler may close the dialog that it belongs to, and go on: all receivers stay in memory until
    // the last one has been told.
    std::vector<Ref<DisplayObject>> receivers() const
    {
        std::vector<Ref<DisplayObject>> all;
        for (const Link& link : chain)
            all.emplace_back(link.object.get());
        return all;
    }

    void tell(const Ref<DisplayObject>& receiver, Touch told) const
    {
        told.target = target.get();
        receiver->touched(told);
    }

    void tellAll()
    {
        const auto held = receivers();
        const Touch told = touch; // a handler may end this touch meanwhile
        for (Link& link : chain) {
            if (const Ref<DisplayObject> receiver = link.object.get()) {
                link.began = true;
                tell(receiver, told);
            }
        }
    }

    // Takes out what has left the stage; who has heard the touch begin hears that it is cancelled.
    void releaseRemoved()
    {
        const auto held = receivers();
        Touch told = touch;
        told.phase = TouchPhase::Cancelled;
        for (Link& link : chain) {
            const Ref<DisplayObject> receiver = link.object.get();
            if (!receiver || receiver->onStage())
                continue;
            link.object = {};
            if (link.began)
                tell(receiver, told);
        }
    }
};

Screen::Screen(int width, int height) : _width(width), _height(height) { }

void Screen::resize(int width, int height)
{
    _width = width;
    _height = height;
    send("resize");
}

void Screen::fingerDown(int finger, Point position, double time)
{
    const Ref<Screen> alive(this);
    liftFinger(finger, TouchPhase::Cancelled, position, time); // its end was lost on the way
    if (isRestOfDoubleTap(position))
        return;

    const auto held = std::make_shared<Finger>();
    held->touch = {finger, TouchPhase::Began, position, position, position, time};
    DisplayObject* hit = hitTest(position);
    held->target = hit ? hit : this;
    for (DisplayObject* link = held->target.get(); link; link = link->parent())
        held->chain.push_back({link});
    held->part = partAt(position);
    _fingers.push_back(held);
    held->tellAll();
}

void Screen::fingerMoved(int finger, Point position, double time)
{
    const auto found = std::ranges::find(_fingers, finger, [](const auto& held) { return held->touch.finger; });
    if (found == _fingers.end())
        return;
    const std::shared_ptr<Finger> held = *found;
    held->move(TouchPhase::Moved, position, time);
    held->tellAll();
}

bool Screen::fingerUp(int finger, Point position, double time)
{
    const Ref<Screen> alive(this);
    return liftFinger(finger, TouchPhase::Ended, position, time);
}

void Screen::cancelTouches()
{
    const Ref<Screen> alive(this);
    while (!_fingers.empty()) {
        const Touch last = _fingers.front()->touch;
        liftFinger(last.finger, TouchPhase::Cancelled, last.position, last.time);
    }
}

// The finger is forgotten before its last phase is told: whatever a handler removes meanwhile still
// hears this phase, and no second end.
bool Screen::liftFinger(int finger, TouchPhase phase, Point position, double time)
{
    const auto found = std::ranges::find(_fingers, finger, [](const auto& held) { return held->touch.finger; });
    if (found == _fingers.end())
        return false;
    const std::shared_ptr<Finger> held = *found;
    _fingers.erase(found);
    held->move(phase, position, time);
    held->tellAll();
    const Touch& told = held->touch;
    if (told.ended() && held->target.get() != this && areWithin(LongestTap, told.start, told.position)) {
        _lastTap = told;
        _lastTapped = held->part;
    }
    return true;
}

bool Screen::areWithin(double partOfHeight, Point one, Point other) const
{
    return std::hypot(one.x - other.x, one.y - other.y) <= partOfHeight * _height;
}

bool Screen::isRestOfDoubleTap(Point place)
{
    return _lastTap.ended() && now() < _lastTap.time + DoubleTapTime && areWithin(DoubleTapReach, _lastTap.start, place)
        && partAt(_lastTap.start) != _lastTapped;
}

DisplayObject* Screen::hitTest(Point place)
{
    return isRestOfDoubleTap(place) ? nullptr : Container::hitTest(place);
}

Screen::Part Screen::partAt(Point place)
{
    DisplayObject* part = Container::hitTest(place);
    while (part && !part->hearsTouches())
        part = part->parent();
    if (!part)
        return {};
    Part found{part->parent()};
    std::vector<Ref<DisplayObject>> family;
    part->gather(family);
    for (const Ref<DisplayObject>& member : family)
        for (const Shown& shown : member->shown())
            if (!shown.isText)
                found.pictures.push_back(shown.name);
    return found;
}

bool Screen::Part::operator==(const Part& other) const
{
    return parent.get() == other.parent.get() && pictures == other.pictures;
}

void Screen::releaseRemoved()
{
    const auto fingers = _fingers;
    for (const auto& held : fingers)
        held->releaseRemoved();
}

void Screen::hearFrames(DisplayObject& object)
{
    frameListeners().emplace_back(&object);
}

void Screen::step()
{
    const Ref<Screen> alive(this);
    auto& listeners = frameListeners();
    const std::size_t count = listeners.size(); // who begins to listen now hears the next step
    for (std::size_t i = 0; i < count; ++i) {
        const Ref<DisplayObject> object = listeners[i].get();
        if (object && object->screen() == this)
            object->send(DisplayEvent::EnterFrame);
    }
    std::erase_if(listeners, [](const Weak<DisplayObject>& listener) {
        DisplayObject* object = listener.get();
        if (object && !object->hasListener(DisplayEvent::EnterFrame))
            object->_hearsFrames = false;
        return !object || !object->_hearsFrames;
    });
}

void Screen::paint(Painter& painter)
{
    draw(painter, matrix(), alpha());
}
