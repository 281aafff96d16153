#pragma once

#include "engine/Object.h"

#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

class DisplayObject;

// Something that moves on with each step: tweens, frame clips, particle systems.
class Steppable {
public:
    virtual ~Steppable() = default;
    virtual void advance(double seconds) = 0;
    virtual bool finished() const { return false; } // then it leaves the scheduler
    virtual void hasLeft() { } // called after it has left because it had finished
};

// A change of numbers over time. It reads its start values when its delay ends, right after its
// start handler ran, and ends on the value that its curve gives at 1, which need not be the target.
class Tween : public Object, public Steppable {
public:
    Tween(Object* target, double seconds, std::string_view transition = "linear");

    // Any property, reached through its setter.
    Tween& animate(std::function<double()> read, std::function<void(double)> write, double end);
    Tween& moveTo(double x, double y); // these need a display object as target
    Tween& fadeTo(double alpha); // passed on as it is; the object clamps it
    Tween& scaleTo(double scaleX, double scaleY);
    Tween& rotateTo(double radians); // keeps its own start and end: 4 pi are two turns

    Tween& delay(double seconds);
    Tween& repeat(int times, bool backAndForth = false); // 0 times: endless
    Tween& onStart(std::function<void()> handler);
    Tween& onUpdate(std::function<void()> handler);
    Tween& onRepeat(std::function<void()> handler);
    Tween& onComplete(std::function<void()> handler);

    Object* target() const { return _target.get(); }
    void advance(double seconds) override;
    bool finished() const override { return _finished; }
    void hasLeft() override; // tells the handler of onComplete

private:
    // False when a handler ended the tween or disposed its target.
    bool tell(const std::function<void()>& handler);
    void show(double progress);

    struct Property {
        std::function<double()> read;
        std::function<void(double)> write;
        double start, end;
    };

    Tween& animate(double (DisplayObject::*read)() const, void (DisplayObject::*write)(double), double end);

    Weak<Object> _target;
    double _seconds, _delay = 0, _elapsed = 0; // what has elapsed of the delay, then of the round
    std::function<double(double)> _curve;
    std::vector<Property> _properties;
    int _times = 1, _round = 0;
    bool _backAndForth = false, _started = false, _finished = false;
    std::function<void()> _onStart, _onUpdate, _onRepeat, _onComplete;
};

// Curves from the elapsed part of a tween (0 to 1) to its progress, by name. "linear", "easeIn",
// "easeOut", "easeInOut", "easeInBack", "easeOutBack", "easeInOutBack" and their kin are there;
// an unknown name counts as "linear".
using Transition = std::function<double(double)>;
void registerTransition(std::string_view name, Transition curve);
Transition transition(std::string_view name);

// Steps its members in the order in which they joined. Members may join and leave meanwhile; who
// joins during a step moves with the next one. They run on the stage or off it.
class Scheduler {
public:
    // Clips and particle systems: the scheduler does not keep them, and forgets the disposed.
    // Adding a member again changes nothing.
    template <class T>
    void add(T* member)
    {
        join(static_cast<Object*>(member), static_cast<Steppable*>(member), false);
    }
    // Tweens live in the scheduler, and end when their target is disposed.
    Tween& tween(Object* target, double seconds, std::string_view transition = "linear");
    // Calls once after some seconds, unless the owner is disposed before.
    void callLater(Object* owner, double seconds, std::function<void()> action);

    void remove(Object* member);
    void removeTweens(const Object* target); // none of them calls back; delayed calls go on
    bool hasTweens(const Object* target) const;
    bool holds(const Object* member) const;
    void advance(double seconds);

private:
    struct Member;

    void leave(const std::shared_ptr<Member>& member);
    void join(Object* object, Steppable* steppable, bool keep);

    std::vector<std::shared_ptr<Member>> _members;
};

Scheduler& scheduler();
