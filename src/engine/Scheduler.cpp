#include "engine/Scheduler.h"

#include "engine/display/DisplayObject.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <string>

namespace {

constexpr double shortestTween = 0.0001;
constexpr double tolerance = 1e-6; // steps of 1/60 s don't add up exactly

double easeIn(double t)
{
    return t * t * t;
}

double easeInBack(double t)
{
    constexpr double overshoot = 1.70158;
    return t * t * (t + overshoot * (t - 1));
}

double easeInElastic(double t)
{
    constexpr double period = 0.3;
    if (t == 0 || t == 1)
        return t;
    return -std::pow(2, 10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * std::numbers::pi / period);
}

double easeOutBounce(double t)
{
    // The fall and three bounces, each a parabola around its middle.
    const double place = 2.75 * t;
    const auto [middle, lowest] = place < 1 ? std::pair(0.0, 0.0)
        : place < 2                         ? std::pair(1.5, 0.75)
        : place < 2.5                       ? std::pair(2.25, 0.9375)
                                            : std::pair(2.625, 0.984375);
    return (place - middle) * (place - middle) + lowest;
}

Transition turnedRound(Transition curve)
{
    return [curve = std::move(curve)](double t) { return 1 - curve(1 - t); };
}

Transition oneAfterTheOther(Transition first, Transition second)
{
    return [first = std::move(first), second = std::move(second)](
               double t) { return t < 0.5 ? first(2 * t) / 2 : second(2 * t - 1) / 2 + 0.5; };
}

std::map<std::string, Transition, std::less<>> usualTransitions()
{
    std::map<std::string, Transition, std::less<>> all{{"linear", [](double t) { return t; }}};
    const std::pair<const char*, Transition> families[]
        = {{"", easeIn}, {"Back", easeInBack}, {"Elastic", easeInElastic}, {"Bounce", turnedRound(easeOutBounce)}};
    for (const auto& [family, in] : families) {
        const Transition out = turnedRound(in);
        all[std::string("easeIn") + family] = in;
        all[std::string("easeOut") + family] = out;
        all[std::string("easeInOut") + family] = oneAfterTheOther(in, out);
        all[std::string("easeOutIn") + family] = oneAfterTheOther(out, in);
    }
    return all;
}

std::map<std::string, Transition, std::less<>>& transitions()
{
    static auto all = usualTransitions();
    return all;
}

}

void registerTransition(std::string_view name, Transition curve)
{
    transitions().insert_or_assign(std::string(name), std::move(curve));
}

Transition transition(std::string_view name)
{
    const auto found = transitions().find(name);
    return found != transitions().end() ? found->second : transitions().at("linear");
}

Tween::Tween(Object* target, double seconds, std::string_view transition)
    : _target(target), _seconds(std::max(shortestTween, seconds)), _curve(::transition(transition))
{
}

Tween& Tween::animate(std::function<double()> read, std::function<void(double)> write, double end)
{
    _properties.push_back({std::move(read), std::move(write), 0, end});
    return *this;
}

Tween& Tween::animate(double (DisplayObject::*read)() const, void (DisplayObject::*write)(double), double end)
{
    // Both run only while the target is alive.
    if (auto* object = dynamic_cast<DisplayObject*>(_target.get()))
        animate([=] { return (object->*read)(); }, [=](double value) { (object->*write)(value); }, end);
    return *this;
}

Tween& Tween::moveTo(double x, double y)
{
    return animate(&DisplayObject::x, &DisplayObject::setX, x).animate(&DisplayObject::y, &DisplayObject::setY, y);
}

Tween& Tween::fadeTo(double alpha)
{
    return animate(&DisplayObject::alpha, &DisplayObject::setAlpha, alpha);
}

Tween& Tween::scaleTo(double scaleX, double scaleY)
{
    return animate(&DisplayObject::scaleX, &DisplayObject::setScaleX, scaleX)
        .animate(&DisplayObject::scaleY, &DisplayObject::setScaleY, scaleY);
}

Tween& Tween::rotateTo(double radians)
{
    return animate(&DisplayObject::rotation, &DisplayObject::setRotation, radians);
}

Tween& Tween::delay(double seconds)
{
    _delay = seconds;
    return *this;
}

Tween& Tween::repeat(int times, bool backAndForth)
{
    _times = times;
    _backAndForth = backAndForth;
    return *this;
}

Tween& Tween::onStart(std::function<void()> handler)
{
    _onStart = std::move(handler);
    return *this;
}

Tween& Tween::onUpdate(std::function<void()> handler)
{
    _onUpdate = std::move(handler);
    return *this;
}

Tween& Tween::onRepeat(std::function<void()> handler)
{
    _onRepeat = std::move(handler);
    return *this;
}

Tween& Tween::onComplete(std::function<void()> handler)
{
    _onComplete = std::move(handler);
    return *this;
}

void Tween::advance(double seconds)
{
    const Ref<Object> target = _target.get();
    if (!target)
        _finished = true;
    if (disposed() || _finished)
        return;

    _elapsed += seconds;
    if (!_started) {
        if (_elapsed + tolerance <= _delay)
            return;
        _elapsed = std::max(0.0, _elapsed - _delay);
        _started = true;
        if (!tell(_onStart))
            return;
        for (Property& property : _properties)
            property.start = property.read();
    }

    while (true) {
        const double part = _elapsed + tolerance < _seconds ? _elapsed / _seconds : 1;
        const bool back = _backAndForth && _round % 2 == 1;
        show(_curve(back ? 1 - part : part));
        if (!tell(_onUpdate) || part < 1)
            return;
        ++_round;
        if (_round == _times) {
            _finished = true;
            return;
        }
        _elapsed -= _seconds;
        if (!tell(_onRepeat) || _elapsed <= 0)
            return;
    }
}

void Tween::show(double progress)
{
    for (const Property& property : _properties) {
        if (disposed() || !_target) // a setter may end more than it sets
            return;
        property.write(std::lerp(property.start, property.end, progress));
    }
}

bool Tween::tell(const std::function<void()>& handler)
{
    const Ref<Object> target = _target.get();
    if (handler && target && !disposed())
        handler();
    return !disposed() && _target;
}

void Tween::hasLeft()
{
    tell(_onComplete);
}

struct Scheduler::Member {
    Weak<Object> object;
    Ref<Object> kept; // tweens only
    Steppable* steppable;
    bool gone = false;
    bool delayedCall = false; // a tween that moves nothing; it is not one of its owner's tweens

    bool animates(const Object* target) const
    {
        if (delayedCall || !object) // a clip that is gone stays here until the next step
            return false;
        const auto* tween = dynamic_cast<const Tween*>(steppable);
        return tween && tween->target() == target;
    }
};

void Scheduler::join(Object* object, Steppable* steppable, bool keep)
{
    if (object && !object->disposed() && !holds(object))
        _members.push_back(std::make_shared<Member>(object, keep ? object : nullptr, steppable));
}

void Scheduler::leave(const std::shared_ptr<Member>& member)
{
    member->gone = true;
    std::erase(_members, member);
}

Tween& Scheduler::tween(Object* target, double seconds, std::string_view transition)
{
    const Ref<Tween> tween = make<Tween>(target, seconds, transition);
    join(tween.get(), tween.get(), true);
    return *tween;
}

void Scheduler::callLater(Object* owner, double seconds, std::function<void()> action)
{
    tween(owner, seconds).onComplete(std::move(action));
    _members.back()->delayedCall = true;
}

void Scheduler::remove(Object* member)
{
    const auto found = std::ranges::find(_members, member, [](const auto& one) { return one->object.get(); });
    if (!member || found == _members.end())
        return;
    const std::shared_ptr<Member> leaving = *found;
    leave(leaving);
    if (leaving->kept)
        leaving->kept->dispose();
}

void Scheduler::removeTweens(const Object* target)
{
    const auto members = _members;
    for (const auto& member : members) {
        if (!member->gone && member->animates(target))
            remove(member->object.get());
    }
}

bool Scheduler::hasTweens(const Object* target) const
{
    return std::ranges::any_of(_members, [&](const auto& member) { return member->animates(target); });
}

bool Scheduler::holds(const Object* member) const
{
    return member && std::ranges::any_of(_members, [&](const auto& one) { return one->object.get() == member; });
}

void Scheduler::advance(double seconds)
{
    const auto members = _members;
    for (const auto& member : members) {
        if (member->gone)
            continue;
        const Ref<Object> object = member->object.get();
        if (object)
            member->steppable->advance(seconds);
        if (!object || object->disposed()) {
            leave(member);
        } else if (!member->gone && member->steppable->finished()) {
            leave(member);
            member->steppable->hasLeft();
        }
    }
}

Scheduler& scheduler()
{
    // Never destroyed: what tweens hold may reach for objects that are gone at the program's end.
    static auto& one = *new Scheduler;
    return one;
}
