#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/display/Quad.h"
#include "engine/display/Screen.h"
#include "engine/platform/Application.h"
#include "toolkit/GameButton.h"
#include "toolkit/LongChooser.h"
#include "toolkit/ScrollContainer.h"

#include <gtest/gtest.h>

namespace {

std::string tapped;

// A square that shrinks to half of its size while it is pressed.
class Square : public PressTracker {
protected:
    void build() override
    {
        PressTracker::build();
        const auto ground = make<Quad>(40, 40);
        ground->setPivot(20, 20);
        addChild(ground);
    }
    void showPressed(bool pressed) override { setScale(pressed ? 0.5 : 1); }
};

class Row : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        auto ground = make<Quad>(400, 40);
        ground->setPivot(200, 20);
        addChild(ground);
        onTap(*ground, [this] { tapped += config.text(); });
        const auto button = put(make<Square>(), 100);
        button->act([] { tapped += "button"; }, [] {});
    }
};

// A row that the player pulls out of its list, to drop it elsewhere.
class LooseRow : public Row {
protected:
    using Row::Row;

    void touched(const Touch& touch) override
    {
        Row::touched(touch);
        letListMove(!touch.moved());
    }
};

// Nine rows of 40 pixels, four on a page, in a window of 400 x 100 whose corner lies at (0, 0).
class Lists : public testing::Test {
protected:
    template <class Window>
    Ref<Window> show()
    {
        tapped.clear();
        list = make<BaseChooser>(rowsOf<Row>(), 0, 40);
        list->maxPageItem = 4;
        list->setData(Value::list({1, 2, 3, 4, 5, 6, 7, 8, 9}));
        const auto window = make<Window>(list, 400, 100);
        window->moveTo(200, 0);
        screen->addChild(window);
        return window;
    }

    // A finger that goes this way in so many equal steps. It begins on the first row.
    void swipe(double x, double y, int steps = 4, Point start = {200, 20})
    {
        advanceClock(1); // no double taps
        screen->fingerDown(1, start, 0);
        for (int i = 1; i <= steps; ++i)
            screen->fingerMoved(1, {start.x + x * i / steps, start.y + y * i / steps}, 0.1);
        screen->fingerUp(1, {start.x + x, start.y + y}, 0.2);
    }

    static void rest()
    {
        for (int i = 0; i < 60; ++i)
            scheduler().advance(1.0 / 60);
    }

    Ref<Screen> screen = make<Screen>(640, 960);
    Ref<BaseChooser> list;
};

TEST_F(Lists, TellATapFromADrag)
{
    const struct {
        double way;
        int steps;
        const char* tapped;
    } cases[] = {{0, 1, "1"}, {14, 2, ""}, {14, 4, "1"}, {16, 10, ""}}; // a long way is a drag at any speed
    for (const auto& [way, steps, expected] : cases) {
        show<ScrollContainer>();
        swipe(0, way, steps);
        EXPECT_EQ(tapped, expected) << way << " pixels in " << steps << " steps";
        EXPECT_TRUE(list->itemTouchable);
    }
}

TEST_F(Lists, TurnTheirPageWithASwipeToTheSide)
{
    const struct {
        double x, y;
        int page;
    } cases[] = {{-80, 0, 0}, {-81, 0, 1}, {81, 0, 2}, {-200, 60, 1}, {-30, 20, 0}};
    for (const auto& [x, y, page] : cases) {
        show<ScrollTargetListContainer>();
        swipe(x, y);
        EXPECT_EQ(list->curPageIndex, page) << x << ' ' << y;
        EXPECT_EQ(tapped, "") << x << ' ' << y;
    }
}

TEST_F(Lists, EndTheirSlideAlsoWhenTheirPageIsRebuiltMeanwhile)
{
    show<ScrollContainer>();
    int ended = 0;
    list->on(DisplayEvent::Complete, [&] { ++ended; });
    list->doRemove();
    list->refresh();
    rest();
    EXPECT_EQ(ended, 1);
}

TEST_F(Lists, PressAButtonUpToItsRimButNeverWithADrag)
{
    const Point rim{318, 2};
    show<ScrollContainer>();
    swipe(0, 0, 1, rim);
    EXPECT_EQ(tapped, "button");
    show<ScrollContainer>();
    swipe(0, 16, 2, rim);
    EXPECT_EQ(tapped, "");
}

TEST_F(Lists, StayInReachWhenTheyShrink)
{
    const auto window = show<ScrollContainer>();
    list->setPage(2);
    list->setData(Value::list({1, 2, 3, 4, 5}));
    EXPECT_EQ(list->curPageIndex, 1);

    list->maxPageItem = 0;
    list->setData(Value::list({1, 2, 3, 4, 5}));
    list->setY(-100); // its end
    list->setData(Value::list({1, 2, 3, 4}));
    EXPECT_EQ(list->y(), -60);
    list->setData(Value::list({1}));
    EXPECT_EQ(list->y(), 0);
}

TEST_F(Lists, MakeTheirRowsAsTheyComeIntoSight)
{
    tapped.clear();
    list = make<LongChooser>(rowsOf<Row>(), 0, 40);
    const auto window = make<ScrollContainer>(list, 400, 100);
    window->moveTo(200, 0);
    screen->addChild(window);
    std::vector<Value> records(200, 1);
    records.back() = 200;
    list->setData(records);
    EXPECT_LT(list->viewList.size(), 10);

    window->moveToBottom();
    screen->step();
    swipe(0, 0, 1, {200, 70});
    list->refresh();
    swipe(0, 0, 1, {200, 70});
    EXPECT_EQ(tapped, "200200");
}

TEST_F(Lists, ComeBackWhenATapStopsThemBeyondTheirEdge)
{
    show<ScrollTargetListContainer>();
    list->setY(10);
    swipe(0, 0);
    rest();
    EXPECT_EQ(list->y(), 0);
}

TEST_F(Lists, LieInTheirWindowFromTheLeftAndFollowIt)
{
    const auto strip = make<BaseChooser>(rowsOf<Row>(), 400, 0);
    strip->setData(Value::list({1, 2, 3}));
    const auto first = make<ScrollContainer>(strip, 600, 100), second = make<ScrollContainer>(strip, 600, 100);
    second->moveTo(300, 0);
    screen->addChild(second);
    const double left = strip->x();
    EXPECT_EQ(left + strip->bounds().x, -300);
    const Point middle{200, 50};
    swipe(0, 0, 1, middle);
    rest();
    EXPECT_EQ(strip->x(), left);
    swipe(-50, 0, 4, middle); // the window that had the list before moves it no more
    EXPECT_EQ(strip->x(), left - 50);
}

TEST_F(Lists, TurnNoPageForARowThatIsPulledOut)
{
    tapped.clear();
    const auto strip = make<BaseChooser>(rowsOf<LooseRow>(), 400, 0);
    strip->maxPageItem = 1;
    strip->setData(Value::list({1, 2}));
    const auto window = make<ScrollTargetHeroContainer>(strip, 400, 100);
    window->moveTo(200, 0);
    screen->addChild(window);
    swipe(-100, 0, 4, {200, 50});
    rest();
    EXPECT_EQ(strip->curPageIndex, 0);
    EXPECT_EQ(strip->x(), 0);
    EXPECT_EQ(tapped, "");
    EXPECT_TRUE(window->isAllowMove);
}

// A mouse reports its places far more often than the game moves on.
TEST_F(Lists, GlideAsFarForAFastMouse)
{
    const auto application = make<Application>(Application::Options{.offscreen = true});
    ASSERT_EQ(application->error(), "");
    const auto flick = [&](int reports) {
        const auto window = show<ScrollContainer>();
        list->maxPageItem = 0;
        list->setData(std::vector<Value>(90, 1));
        application->addRoot(window);
        double y = 90;
        application->fingerDown(0, {200, y});
        for (int i = 1; i <= 6 * reports + reports / 2; ++i) {
            application->fingerMoved(0, {200, y -= 12.0 / reports});
            if (i % reports == 0)
                application->step();
        }
        application->fingerUp(0, {200, y});
        EXPECT_EQ(tapped, "");
        for (int i = 0; i < 120; ++i)
            application->step();
        const double way = -list->y();
        window->dispose();
        return way;
    };
    const double way = flick(1);
    EXPECT_GT(way, 50);
    for (const int reports : {2, 8, 16})
        EXPECT_NEAR(flick(reports), way, 0.1 * way) << reports << " reports a step";
    application->dispose();
}

} // namespace
