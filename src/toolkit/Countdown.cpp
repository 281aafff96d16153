#include "toolkit/Countdown.h"

#include "core/ServerTime.h"
#include "engine/Clock.h"

#include <algorithm>
#include <cmath>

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

// Ticks come a little late, so the nearest second is meant.
int Countdown::left() const
{
    return static_cast<int>(std::max(0.0, std::round(_until - serverTime())));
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
