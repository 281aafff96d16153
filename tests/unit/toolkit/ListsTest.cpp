#include "engine/Scheduler.h"
#include "engine/display/Quad.h"
#include "engine/display/Screen.h"
#include "toolkit/ScrollContainer.h"

#include <gtest/gtest.h>

namespace {

std::string tapped;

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
        window->path = ScrollContainer::SCROLL_Y;
        window->moveTo(200, 0);
        screen->addChild(window);
        return window;
    }

    // A finger that begins on the first row and goes this way in so many equal steps.
    void swipe(double x, double y, int steps = 4)
    {
        const Point start{200, 20};
        screen->fingerDown(1, start, 0);
        for (int i = 1; i <= steps; ++i)
            screen->fingerMoved(1, {start.x + x * i / steps, start.y + y * i / steps}, 0.1);
        screen->fingerUp(1, {start.x + x, start.y + y}, 0.2);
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
    } cases[] = {{0, 1, "1"}, {16, 2, ""}, {16, 4, "1"}};       // 4 pixels at once are no drag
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
    for (int i = 0; i < 60; ++i)
        scheduler().advance(1.0 / 60);
    EXPECT_EQ(ended, 1);
}

} // namespace
