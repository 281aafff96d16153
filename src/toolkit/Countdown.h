#pragma once

#include "engine/Object.h"

#include <functional>

// Counts the seconds to a moment by the server's clock, so that a device that has slept shows the right
// time at once. It draws nothing; the screen that holds it does:
//
//     _wait = make<Countdown>(this);
//     _wait->show = [this](int left) { _time->setText(TimeFormat::getTimerString(left)); };
//     _wait->ended = [this] { hub().open("addPvpFormPanel"); };
//     _wait->start(serverTime() + 90);
//
// The first `show` comes after one second, the last one says 0, and `ended` follows a second later. It
// ends with its owner, the screen.
class Countdown : public Object {
public:
    explicit Countdown(Object* owner) : _owner(owner) { }

    std::function<void(int left)> show;
    std::function<void()> ended;

    void start(double until); // a moment of serverTime(); also begins anew
    void startOrEnd(double until); // the same; when that moment has passed, it shows 0 at once
    void stop();
    int left() const { return secondsUntil(_until); } // 0 when it does not run

    // As all countdowns show them: a begun second counts whole.
    static int secondsUntil(double moment);

private:
    void tick();

    Weak<Object> _owner;
    double _until = 0;
    unsigned _timer = 0;
    bool _isOver = false; // 0 has been shown
};
