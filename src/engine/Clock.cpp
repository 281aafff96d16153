#include "engine/Clock.h"

#include <algorithm>
#include <chrono>
#include <memory>
#include <optional>
#include <vector>

namespace {

constexpr double shortestInterval = 0.001;
constexpr double tolerance = 1e-6; // steps of 1/60 s don't add up exactly
constexpr int mostTicksAStep = 20; // what a long pause left behind beyond that is dropped

struct Timer {
    TimerId id;
    Weak<Object> owner;
    double interval;
    double due;
    int ticksLeft; // 0: until stopped
    std::function<void()> tick;
    int ticksInStep = 0;
};

double clockTime = 0;
std::optional<double> wallOffset; // from the application's clock, once a test has set the wall clock
TimerId lastTimer = 0;

// Never destroyed: what the ticks hold may reach for objects that are gone at the program's end.
std::vector<std::shared_ptr<Timer>>& timers()
{
    static auto& all = *new std::vector<std::shared_ptr<Timer>>;
    return all;
}

std::shared_ptr<Timer> nextDue()
{
    const auto& all = timers();
    const auto next = std::ranges::min_element(all, {}, &Timer::due);
    return next != all.end() && (*next)->due <= clockTime + tolerance ? *next : nullptr;
}

}

double now()
{
    return clockTime;
}

void advanceClock(double seconds)
{
    clockTime += seconds;
}

double wallTime()
{
    if (wallOffset)
        return *wallOffset + clockTime;
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void setWallTime(double secondsSince1970)
{
    wallOffset = secondsSince1970 - clockTime;
}

TimerId startTimer(Object* owner, double milliseconds, std::function<void()> tick, int repeats)
{
    if (!owner || owner->disposed())
        return 0;
    const double interval = std::max(shortestInterval, milliseconds / 1000);
    const double due = clockTime + interval;
    timers().push_back(std::make_shared<Timer>(++lastTimer, owner, interval, due, repeats, std::move(tick)));
    return lastTimer;
}

TimerId runLater(Object* owner, double milliseconds, std::function<void()> action)
{
    return startTimer(owner, milliseconds, std::move(action), 1);
}

void stopTimer(TimerId id)
{
    const auto found = std::ranges::find(timers(), id, &Timer::id);
    if (found == timers().end())
        return;
    const std::shared_ptr<Timer> ended = *found; // goes after it has left the list
    timers().erase(found);
}

bool timerRuns(TimerId id)
{
    const auto found = std::ranges::find(timers(), id, &Timer::id);
    return found != timers().end() && (*found)->owner;
}

void stepTimers()
{
    for (const auto& timer : timers())
        timer->ticksInStep = 0;
    while (const std::shared_ptr<Timer> timer = nextDue()) {
        const Ref<Object> owner = timer->owner.get();
        if (!owner) {
            stopTimer(timer->id);
            continue;
        }
        // The next tick counts from when this one was due, not from when it came.
        timer->due += timer->interval;
        if (++timer->ticksInStep >= mostTicksAStep)
            timer->due = std::max(timer->due, clockTime + timer->interval);
        if (timer->ticksLeft > 0 && --timer->ticksLeft == 0)
            stopTimer(timer->id);
        timer->tick();
    }
}
