#include "engine/Scheduler.h"
#include "Box.h"
#include "engine/Clock.h"

#include <gtest/gtest.h>

#include <numbers>

namespace {

struct Tweens : testing::Test {
    Scheduler scheduler;
    Ref<Box> box = make<Box>(10, 10);

    void run(double seconds)
    {
        for (int steps = static_cast<int>(std::lround(seconds * StepsPerSecond)); steps > 0; --steps)
            scheduler.advance(StepTime);
    }
};

}

TEST_F(Tweens, readTheirStartWhenTheDelayEnds)
{
    scheduler.tween(box.get(), 1).moveTo(110, 0).delay(0.5).onStart([&] { box->setX(100); });
    box->setX(50);
    run(0.45);
    EXPECT_DOUBLE_EQ(box->x(), 50);
    run(0.55);
    EXPECT_NEAR(box->x(), 105, 0.1);
    run(0.5);
    EXPECT_DOUBLE_EQ(box->x(), 110);
}

TEST_F(Tweens, callBackAfterTheyHaveLeftAlsoWhenNothingWasToBeSeen)
{
    int ended = 0;
    box->setVisible(false);
    scheduler.tween(box.get(), 0.5).moveTo(0, 0).onComplete([&] {
        ++ended;
        EXPECT_FALSE(scheduler.hasTweens(box.get()));
        scheduler.tween(box.get(), 0.5).fadeTo(0).onComplete([&] { ++ended; });
    });
    run(0.48);
    EXPECT_EQ(ended, 0);
    run(0.02);
    EXPECT_EQ(ended, 1);
    run(0.5);
    EXPECT_EQ(ended, 2);
    EXPECT_DOUBLE_EQ(box->alpha(), 0);
}

TEST_F(Tweens, endWhereTheirCurveEnds)
{
    registerTransition("thereAndBack", [](double t) { return 4 * t - 4 * t * t; });
    scheduler.tween(box.get(), 1, "thereAndBack").moveTo(100, 0);
    run(0.5);
    EXPECT_DOUBLE_EQ(box->x(), 100);
    run(0.5);
    EXPECT_DOUBLE_EQ(box->x(), 0);

    for (const char* kind : {"", "Back", "Elastic", "Bounce"}) {
        for (const char* way : {"easeIn", "easeOut", "easeInOut", "easeOutIn"}) {
            const Transition curve = transition(std::string(way) + kind);
            EXPECT_DOUBLE_EQ(curve(0), 0) << way << kind;
            EXPECT_DOUBLE_EQ(curve(1), 1) << way << kind;
        }
    }
    EXPECT_DOUBLE_EQ(transition("easeIn")(0.5), 0.125);
    EXPECT_DOUBLE_EQ(transition("easeInOut")(0.25), 0.0625);
    EXPECT_LT(transition("easeInBack")(0.3), 0);
    EXPECT_GT(transition("easeOutBack")(0.7), 1);
}

TEST_F(Tweens, repeatBackAndForth)
{
    int rounds = 0, ended = 0;
    Tween& swing = scheduler.tween(box.get(), 0.5).moveTo(100, 0).repeat(3, true);
    swing.onRepeat([&] { ++rounds; }).onComplete([&] { ++ended; });
    run(0.75);
    EXPECT_NEAR(box->x(), 50, 0.1);
    run(0.25);
    EXPECT_NEAR(box->x(), 0, 0.1);
    run(0.5);
    EXPECT_DOUBLE_EQ(box->x(), 100);
    EXPECT_EQ(rounds, 2);
    EXPECT_EQ(ended, 1);

    scheduler.tween(box.get(), 0.1).rotateTo(4 * std::numbers::pi).repeat(0).onRepeat([&] { ++rounds; });
    run(10);
    EXPECT_NEAR(rounds, 102, 1);
}

TEST_F(Tweens, areSilentOnceTheirObjectIsGoneOrTheyWereRemoved)
{
    const auto fail = [] { ADD_FAILURE() << "called back"; };
    const Ref<Box> other = make<Box>(10, 10);
    scheduler.tween(box.get(), 0.2).moveTo(9, 9).onUpdate([&] { box->dispose(); }).onComplete(fail);
    scheduler.callLater(box.get(), 0.1, fail);
    const auto removeAll = [&] { scheduler.removeTweens(other.get()); };
    scheduler.tween(other.get(), 0.2).moveTo(9, 9).onStart(removeAll).onComplete(fail);
    int called = 0;
    scheduler.callLater(other.get(), 0.5, [&] { ++called; }); // no tween of the object
    run(0.4);
    EXPECT_DOUBLE_EQ(other->x(), 0);
    EXPECT_FALSE(scheduler.hasTweens(other.get()));
    EXPECT_EQ(called, 0);
    run(0.4);
    EXPECT_EQ(called, 1);
}

TEST_F(Tweens, andOtherMembersMoveInTheOrderInWhichTheyJoined)
{
    struct Clip : Object, Steppable {
        Clip(
            std::string& log, char name, std::function<void()> action = [] {})
            : log(log), name(name), action(std::move(action))
        {
        }
        void advance(double) override
        {
            log += name;
            action();
        }
        std::string& log;
        char name;
        std::function<void()> action;
    };
    std::string log;
    const Ref<Clip> late = make<Clip>(log, 'd');
    Ref<Clip> gone = make<Clip>(log, 'c');
    const Ref<Clip> first = make<Clip>(log, 'a', [&] {
        scheduler.add(late.get());
        gone.reset();
    });
    const Ref<Clip> second = make<Clip>(log, 'b');
    for (Clip* clip : {first.get(), second.get(), first.get(), gone.get()})
        scheduler.add(clip);
    scheduler.advance(StepTime);
    EXPECT_EQ(log, "ab");
    scheduler.remove(second.get());
    scheduler.advance(StepTime);
    EXPECT_EQ(log, "abad");
}
