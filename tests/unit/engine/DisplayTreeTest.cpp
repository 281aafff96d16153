#include "Box.h"
#include "engine/display/Screen.h"

#include <gtest/gtest.h>

#include <numbers>

namespace {

using Log = std::vector<std::string>;

// Writes down when the object reaches and leaves the stage.
void follow(DisplayObject& object, const std::string& name, Log& log)
{
    object.on(DisplayEvent::AddedToStage, [&log, name] { log.push_back("+" + name); });
    object.on(DisplayEvent::RemovedFromStage, [&log, name] { log.push_back("-" + name); });
}

struct DisplayTree : testing::Test {
    Ref<Screen> screen = make<Screen>(640, 960);
    Ref<Container> panel = make<Container>();
    Ref<Box> row = make<Box>(100, 20);
    Log log;

    void SetUp() override
    {
        panel->addChild(row);
        follow(*panel, "panel", log);
        follow(*row, "row", log);
    }
};

}

TEST_F(DisplayTree, tellsEveryDescendantEachTimeItReachesOrLeavesTheStage)
{
    const Ref<Container> other = make<Container>();
    screen->addChild(other);
    screen->addChild(panel);
    screen->addChildAt(panel, 0); // only another place in the order
    screen->removeChild(panel.get());
    panel->removeChild(row.get()); // off the stage already
    panel->addChild(row);
    screen->addChild(panel);
    other->addChild(row); // leaves one parent for another
    EXPECT_EQ(log, (Log{"+panel", "+row", "-panel", "-row", "+panel", "+row", "-row", "+row"}));
}

TEST_F(DisplayTree, tellsNothingTwiceWhenHandlersChangeTheTree)
{
    const Ref<Box> spinner = make<Box>(10, 10), late = make<Box>(10, 10);
    follow(*spinner, "spinner", log);
    follow(*late, "late", log);
    panel->once(DisplayEvent::AddedToStage, [&] { panel->addChild(late); });
    panel->once(DisplayEvent::RemovedFromStage, [&] {
        screen->addChild(spinner);
        screen->addChild(row); // saved from the panel that goes
    });
    screen->addChild(panel);
    screen->removeChild(panel.get());
    EXPECT_EQ(log, (Log{"+panel", "+late", "+row", "-panel", "+spinner", "-late"}));
    EXPECT_EQ(row->parent(), screen.get());
}

TEST_F(DisplayTree, survivesHandlersThatDisposeTheirParent)
{
    row->on(DisplayEvent::AddedToStage, [&] { panel->dispose(); });
    const Ref<Box> next = make<Box>(10, 10);
    follow(*next, "next", log);
    panel->addChild(next);
    screen->addChild(panel);
    EXPECT_EQ(log, (Log{"+panel", "+row", "-panel", "-row"}));
    EXPECT_EQ(screen->childCount(), 0);
    EXPECT_TRUE(next->disposed());

    panel->addChild(make<Box>(1, 1)); // a disposed object accepts every call
    EXPECT_EQ(panel->childCount(), 0);
}

TEST_F(DisplayTree, emptiesALayerButKeepsItsTintAndWhatIsAddedMeanwhile)
{
    const Ref<Container> layer = make<Container>();
    const Ref<Box> tint = make<Box>(640, 960), spinner = make<Box>(10, 10);
    layer->addChild(tint);
    layer->addChild(panel);
    layer->addChild(make<Box>(5, 5));
    screen->addChild(layer);
    panel->on(DisplayEvent::RemovedFromStage, [&] { layer->addChild(spinner); });
    layer->disposeChildren(1);
    EXPECT_EQ(layer->childCount(), 2);
    EXPECT_EQ(layer->childAt(0), tint.get());
    EXPECT_EQ(layer->childAt(1), spinner.get());
    EXPECT_TRUE(row->disposed());
    layer->disposeChildren(7);
    EXPECT_EQ(layer->childCount(), 2);
}

TEST_F(DisplayTree, measuresHiddenChildrenAndGrowsAgainFromNothing)
{
    row->moveTo(10, 5);
    row->setVisible(false);
    const Ref<Box> faded = make<Box>(50, 50);
    faded->moveTo(100, 0);
    faded->setAlpha(0);
    panel->addChild(faded);
    panel->setScaleX(2);
    EXPECT_DOUBLE_EQ(panel->width(), 280);
    EXPECT_DOUBLE_EQ(panel->height(), 50);

    row->setWidth(0);
    EXPECT_DOUBLE_EQ(row->width(), 0);
    row->setWidth(30);
    EXPECT_DOUBLE_EQ(row->width(), 30);

    const Ref<Container> empty = make<Container>();
    empty->moveTo(7, 8);
    const Rectangle place = empty->boundsInParent();
    EXPECT_EQ((std::vector{place.x, place.y, place.width, place.height}), (std::vector<double>{7, 8, 0, 0}));
}

TEST_F(DisplayTree, keepsRotationWithinAHalfTurn)
{
    constexpr double degree = std::numbers::pi / 180;
    const std::pair<double, double> cases[] = {{360, 0}, {-360, 0}, {270, -90}, {-190, 170}, {725, 5}};
    for (const auto& [turn, reads] : cases) {
        row->setRotation(turn * degree);
        EXPECT_NEAR(row->rotation(), reads * degree, 1e-9) << turn;
    }
}

TEST_F(DisplayTree, mapsPointsThroughPivotScaleAndRotation)
{
    screen->addChild(panel);
    panel->moveTo(100, 200);
    panel->setScale(2);
    row->setPivot(100, 0);
    row->setRotation(std::numbers::pi / 2);
    const Point there = row->toStage({0, 10}); // 100 left and 10 below the pivot, turned clockwise
    EXPECT_NEAR(there.x, 80, 1e-9);
    EXPECT_NEAR(there.y, 0, 1e-9);
    const Point back = row->toLocal(there);
    EXPECT_NEAR(back.x, 0, 1e-9);
    EXPECT_NEAR(back.y, 10, 1e-9);
}

TEST_F(DisplayTree, sendsFrameEventsOnlyToTheStage)
{
    int frames = 0, others = 0;
    const Ref<Box> other = make<Box>(1, 1);
    other->on(DisplayEvent::EnterFrame, [&] { ++others; });
    const auto id = row->on(DisplayEvent::EnterFrame, [&] {
        if (++frames == 2)
            other->removeFromParent();
        panel->addChild(make<Box>(1, 1));
    });
    screen->step();
    screen->addChild(panel);
    screen->addChild(other);
    screen->step();
    screen->step();
    EXPECT_EQ(frames, 2);
    EXPECT_EQ(others, 2);
    screen->addChild(other);
    row->off(id);
    screen->step();
    EXPECT_EQ(frames, 2);
    EXPECT_EQ(others, 3);
    row->on(DisplayEvent::EnterFrame, [&] { panel->dispose(); });
    screen->step();
    screen->step();
    EXPECT_TRUE(row->disposed());
}
