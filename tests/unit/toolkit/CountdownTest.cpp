#include "toolkit/Countdown.h"

#include "core/ServerTime.h"
#include "engine/Clock.h"

#include <gtest/gtest.h>

namespace {

class CountdownTest : public testing::Test {
protected:
    CountdownTest()
    {
        setWallTime(1000);
        countdown->show = [this](int left) { notes += std::to_string(left) + ' '; };
        countdown->ended = [this] { notes += "ended"; };
    }
    ~CountdownTest() override { owner->dispose(); }

    // So many seconds in which the device is awake; the wall clock may run on for longer.
    std::string pass(int seconds, double asleep = 0)
    {
        notes.clear();
        setWallTime(wallTime() + asleep);
        for (int i = 0; i < seconds * StepsPerSecond; ++i) {
            advanceClock(StepTime);
            stepTimers();
        }
        return notes;
    }

    Ref<Countdown> owner = make<Countdown>(nullptr);
    Ref<Countdown> countdown = make<Countdown>(owner.get());
    std::string notes;
};

TEST_F(CountdownTest, CountsByTheClockAndEndsOneSecondAfterZero)
{
    countdown->start(serverTime() + 4);
    EXPECT_EQ(countdown->left(), 4);
    EXPECT_EQ(pass(5), "3 2 1 0 ended");
    EXPECT_EQ(pass(3), "");

    countdown->start(serverTime() + 90);
    EXPECT_EQ(pass(1, 60), "29 ");
    countdown->start(serverTime() + 10); // begins anew
    EXPECT_EQ(pass(2, 500), "0 ended");
    countdown->start(serverTime() - 10); // the moment has passed already
    EXPECT_EQ(pass(2), "0 ended");
    countdown->start(serverTime() + 1.3); // 0 is never early
    EXPECT_EQ(pass(3), "1 0 ended");
}

TEST_F(CountdownTest, EndsWithItsOwner)
{
    countdown->start(serverTime() + 1);
    owner->dispose();
    EXPECT_EQ(pass(3), "");
}

} // namespace
