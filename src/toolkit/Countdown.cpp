#include "toolkit/Countdown.h"

#include "core/ServerTime.h"
#include "engine/Clock.h"

#include <cmath>

namespace {

constexpr double TickError = 0.05; // seconds by which a tick may come early

}

void Countdown::start(double until)
{
    stop();
    _until = until;
    _timer = startTimer(this, 1000, [this] { tick(); });
}

void Countdown::startOrEnd(double until)
{
    if (until > serverTime()) {
        start(until);
    } else {
        stop();
        show(0);
    }
}

void Countdown::stop()
{
    stopTimer(std::exchange(_timer, 0));
    _until = 0;
    _isOver = false;
}

// Whoever acts at 0 would else be too early for the server.
int Countdown::secondsUntil(double moment)
{
    return secondsLeft(std::ceil(moment - serverTime() - TickError));
}

void Countdown::tick()
{
    if (!_owner || _isOver) {
        stop();
        if (_owner && ended)
            ended();
        return;
    }
    const int seconds = left();
    _isOver = seconds == 0;
    if (show)
        show(seconds);
}
