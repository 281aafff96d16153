#include "engine/Clock.h"

#include <gtest/gtest.h>

namespace {

void run(double seconds, double step = StepTime)
{
    for (const double end = now() + seconds - step / 2; now() < end;) {
        advanceClock(step);
        stepTimers();
    }
}

struct Owner : Object { };

}

TEST(Clock, keepsTheAverageOfATimerWhateverTheStep)
{
    const Ref<Owner> owner = make<Owner>();
    for (const double step : {StepTime, 0.007, 0.1}) {
        int ticks = 0;
        const TimerId id = startTimer(owner.get(), 45, [&] { ++ticks; });
        run(9.01, step);
        EXPECT_NEAR(ticks, 200, 2) << step;
        stopTimer(id);
    }
}

TEST(Clock, catchesUpOnlySomeTicksAfterALongPause)
{
    const Ref<Owner> owner = make<Owner>();
    int ticks = 0;
    startTimer(owner.get(), 10, [&] { ++ticks; });
    run(3600, 3600);
    EXPECT_GE(ticks, 1);
    EXPECT_LE(ticks, 50);
    ticks = 0;
    run(1);
    EXPECT_NEAR(ticks, 100, 1);
}

TEST(Clock, endsTimersWithTheirOwnerTheirCountOrTheirHandler)
{
    Ref<Owner> owner = make<Owner>();
    const Ref<Owner> other = make<Owner>();
    std::string heard;
    TimerId self = 0;
    runLater(owner.get(), 40, [&] { heard += 'b'; });
    runLater(owner.get(), 35, [&] { heard += 'a'; });
    startTimer(
        owner.get(), 100, [&] { heard += 'r'; }, 2);
    self = startTimer(other.get(), 500, [&] {
        heard += 's';
        stopTimer(self);
    });
    startTimer(owner.get(), 600, [&] {
        heard += 'd';
        owner.reset();
    });
    runLater(owner.get(), 700, [&] { heard += 'x'; });
    run(2, 0.05);
    EXPECT_EQ(heard, "abrrsd");
    EXPECT_FALSE(timerRuns(self));
}

TEST(Clock, letsTestsSetTheWallClockWhichThenRunsWithTheSteps)
{
    setWallTime(1'000'000);
    run(60, 1);
    EXPECT_NEAR(wallTime(), 1'000'060, 1e-3);
}
