#include "toolkit/GameJuggler.h"
#include "core/BattleSpeed.h"
#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "unit/engine/Box.h"

#include <gtest/gtest.h>

#include <numbers>

namespace {

constexpr double degree = std::numbers::pi / 180;

struct Juggling : testing::Test {
    Ref<Box> card = make<Box>(10, 10);
    int ended = 0;
    GameJuggler::Action end = [this] { ++ended; };

    void SetUp() override { GameJuggler::addEaseFunc(); }
    void TearDown() override { battleSpeed() = {}; }

    static void run(double seconds)
    {
        for (int steps = static_cast<int>(std::lround(seconds * StepsPerSecond)); steps > 0; --steps)
            scheduler().advance(StepTime);
    }
};

}

TEST_F(Juggling, runsFasterInAFastBattleExceptForStartDelaysAndPulses)
{
    battleSpeed().speed = 0.4;
    const Ref<Box> marker = make<Box>(10, 10);
    GameJuggler::move(card.get(), 0.5, 100, 0, 1, end, "linear", 0.1);
    GameJuggler::delay(card.get(), 1, end);
    GameJuggler::zoomAimation(marker.get(), 3, 3, 0.5);
    run(0.1);
    EXPECT_DOUBLE_EQ(card->x(), 0);
    run(0.1);
    EXPECT_NEAR(card->x(), 50, 0.1);
    run(0.05);
    EXPECT_NEAR(marker->scaleX(), 2, 1e-6);
    run(0.05);
    EXPECT_EQ(ended, 1);
    EXPECT_DOUBLE_EQ(card->alpha(), 0.99);
    run(0.1);
    EXPECT_EQ(ended, 2);
    run(0.1);
    EXPECT_DOUBLE_EQ(marker->scaleX(), 3);
    run(0.5);
    EXPECT_DOUBLE_EQ(marker->scaleX(), 1);
}

TEST_F(Juggling, stopsTheOtherTweensOfAnObjectWhenOneEnds)
{
    GameJuggler::changeAlpha(card.get(), 0.5, 0, {}, "linear");
    GameJuggler::delay(card.get(), 0.5, end);
    scheduler().tween(card.get(), 0.25).moveTo(30, 0).onComplete([&] { ++ended; });
    GameJuggler::round(card.get(), 1, 90, 0.25, [&] {
        EXPECT_FALSE(scheduler().hasTweens(card.get()));
        ++ended;
    });
    run(1);
    EXPECT_NEAR(card->alpha(), 0.5, 1e-6);
    EXPECT_EQ(ended, 3);
}

TEST_F(Juggling, comesBackWithTheReturningCurves)
{
    const std::pair<const char*, double> halfWay[] = {{GameJuggler::AVERAGE, 1.25}, {GameJuggler::FRONT_RETURN, 1.5},
        {GameJuggler::BACK_RETURN, 0.5}, {GameJuggler::SP, 1.5}};
    for (const auto& [curve, scale] : halfWay) {
        card->setScale(1);
        GameJuggler::zoom(card.get(), 1, 1.5, 1.5, 1, {}, curve);
        run(0.5);
        EXPECT_NEAR(card->scaleX(), scale, 1e-6) << curve;
        run(0.5);
        EXPECT_DOUBLE_EQ(card->scaleX(), curve == GameJuggler::AVERAGE ? 1.5 : 1) << curve;
    }
}

TEST_F(Juggling, rattlesAndSpinsAndEndsUpright)
{
    GameJuggler::shock(card.get(), 3, 3.7, 0.1, end);
    for (const double swing : {-3, 3}) {
        run(0.1);
        EXPECT_NEAR(card->rotation(), swing * degree, 1e-9);
    }
    run(0.1);
    EXPECT_EQ(ended, 1);
    EXPECT_DOUBLE_EQ(card->rotation(), 0);

    GameJuggler::round(card.get(), 3, 360, 0.4, end, "linear");
    for (int turn = 0; turn < 3; ++turn) {
        run(0.1);
        EXPECT_NEAR(card->rotation(), 90 * degree, 1e-6);
        run(0.3);
        EXPECT_DOUBLE_EQ(card->rotation(), 0);
    }
    EXPECT_EQ(ended, 2);
}

TEST_F(Juggling, shakesOneThingAtATimeAndPutsItBack)
{
    const Value para = Value::object({{"randQuake", Value::list({20, 50})}, {"waveQuakeX", 1}, {"waveQuakeY", "0"}});
    const Ref<Box> other = make<Box>(10, 10);
    card->moveTo(7, 8);
    GameJuggler::quake(card.get(), 2, para, 0.2, end);
    GameJuggler::quake(other.get(), 2, para, 0.2, end);
    run(0.15);
    EXPECT_GT(card->x(), 17);
    EXPECT_DOUBLE_EQ(card->y(), 8);
    run(0.25);
    EXPECT_DOUBLE_EQ(card->x(), 7);
    EXPECT_DOUBLE_EQ(other->x(), 0);
    EXPECT_EQ(ended, 1);

    GameJuggler::quake(card.get(), 9, para, 0.2, end);
    run(0.1);
    GameJuggler::stopQuake();
    EXPECT_DOUBLE_EQ(card->x(), 7);

    GameJuggler::quake(card.get(), 9, para, 0.2, end);
    card->dispose();
    GameJuggler::quake(other.get(), 1, para, 0.2, end); // nothing holds it up
    run(0.2);
    EXPECT_EQ(ended, 2);
}
