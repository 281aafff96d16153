#include "hub/TouchShield.h"

#include "engine/Clock.h"
#include "engine/display/Quad.h"
#include "engine/display/Screen.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

namespace {

TEST(TouchShieldTest, HoldsBackEveryTouchUntilItOrItsOwnerGoes)
{
    QuietStage stage;
    const Ref<Screen> screen = make<Screen>(640, 960);
    screen->addChild(Ref<DisplayObject>(&stage.stageLayer()));
    int taps = 0, stops = 0;
    const auto addButton = [&] {
        const auto button = make<Quad>(640, 960);
        button->onTouch([&](const Touch& touch) { taps += touch.ended(); });
        screen->addChild(button);
        return button;
    };
    const auto tap = [&] {
        advanceClock(1);
        screen->fingerDown(1, {5, 5}, 0);
        screen->fingerUp(1, {5, 5}, 0);
    };
    const auto owner = addButton();
    TouchShield shield;

    screen->fingerDown(2, {9, 9}, 0); // held while the shield comes
    shield.lay(*owner);
    screen->fingerUp(2, {9, 9}, 0);
    tap();
    shield.lay(*owner, [&] { ++stops; });
    tap();
    EXPECT_EQ(taps, 0);
    EXPECT_EQ(stops, 1);

    shield.lift();
    tap();
    EXPECT_EQ(taps, 1);

    shield.lay(*owner);
    owner->dispose();
    screen->step();
    EXPECT_FALSE(shield.isLaid());
}

} // namespace
