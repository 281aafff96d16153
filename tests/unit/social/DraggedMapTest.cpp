#include "social/DraggedMap.h"

#include "engine/display/Quad.h"
#include "engine/display/Screen.h"

#include <gtest/gtest.h>

namespace {

// On a screen of 640 x 960, whose panels begin in the middle of its upper edge.
TEST(DraggedMap, FollowsOneFingerAndCoversTheScreen)
{
    const Ref<Screen> screen = make<Screen>(640, 960);
    const auto panel = make<BaseSprite>();
    panel->setX(320);
    screen->addChild(panel);
    const auto map = panel->put(make<DraggedMap>(make<Quad>(1280, 1600)));
    const auto place = [&] { return std::pair(panel->x() + map->x(), panel->y() + map->y()); };
    EXPECT_EQ(place(), std::pair(0.0, 0.0));
    map->centre(384, 1014);
    EXPECT_EQ(place(), std::pair(-64.0, -534.0));
    map->centre(1270, 1590);
    EXPECT_EQ(place(), std::pair(-640.0, -640.0));

    screen->fingerDown(1, {100, 100}, 0);
    screen->fingerMoved(1, {150, 130}, 0);
    EXPECT_EQ(place(), std::pair(-590.0, -610.0));
    screen->fingerDown(2, {600, 900}, 0);
    screen->fingerMoved(2, {300, 300}, 0);
    screen->fingerMoved(1, {160, 130}, 0);
    EXPECT_EQ(place(), std::pair(-580.0, -610.0)) << "only the first finger drags";
    screen->fingerUp(1, {160, 130}, 0);
    screen->fingerMoved(2, {320, 300}, 0);
    EXPECT_EQ(place(), std::pair(-580.0, -610.0));
    screen->fingerUp(2, {320, 300}, 0);

    screen->fingerDown(1, {100, 100}, 0);
    screen->fingerMoved(1, {900, 900}, 0);
    EXPECT_EQ(place(), std::pair(0.0, 0.0));
}

}
