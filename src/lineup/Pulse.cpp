#include "lineup/Pulse.h"

#include "engine/Clock.h"
#include "engine/display/DisplayObject.h"

#include <algorithm>
#include <numeric>

double Pulse::opacityAt(int tick) const
{
    const auto addTicks = [](int sum, const Step& step) { return sum + step.ticks; };
    int left = tick % std::accumulate(steps.begin(), steps.end(), 0, addTicks);
    double opacity = first;
    for (const auto& [ticks, change] : steps) {
        opacity += std::min(left, ticks) * change;
        left -= std::min(left, ticks);
    }
    return opacity;
}

void pulse(DisplayObject& picture, Pulse pulse)
{
    picture.setAlpha(pulse.first);
    startTimer(
        &picture, pulse.interval, [&picture, pulse, tick = 0]() mutable { picture.setAlpha(pulse.opacityAt(++tick)); });
}
