#include "toolkit/BaseQuadBatchChooser.h"

#include "engine/Clock.h"
#include "engine/display/Quad.h"
#include "engine/display/Screen.h"
#include "toolkit/ScrollContainer.h"

#include <gtest/gtest.h>

namespace {

std::string tapped;

// A square that turns red when it is tapped.
class Square : public BaseQuadBatch {
public:
    using BaseQuadBatch::BaseQuadBatch;

    void build() override
    {
        _square->setPivot(0, 10); // it begins at the upper edge of its row
        addChild(_square);
    }
    void onTouchEnd(const Touch&) override
    {
        tapped += config.text();
        _square->setColour(0xff0000);
        _square->setSize(20, 20);
    }

private:
    Ref<Quad> _square = make<Quad>(10, 10);
};

class BatchedList : public testing::Test {
protected:
    void fill(const Ref<BaseQuadBatchChooser>& chooser, int count)
    {
        std::vector<Value> records;
        for (int i = 0; i < count; ++i)
            records.push_back(std::string(1, static_cast<char>('a' + i)));
        chooser->setData(std::move(records));
    }
    void drag(Point from, Point to)
    {
        advanceClock(1); // no double taps
        screen->fingerDown(1, from, 0);
        if (from.y != to.y)
            screen->fingerMoved(1, to, 0.1);
        screen->fingerUp(1, to, 0.2);
    }

    Ref<Screen> screen = make<Screen>(640, 960);
};

TEST_F(BatchedList, HandsATapToTheRowUnderTheFinger)
{
    tapped.clear();
    const auto list = make<BaseQuadBatchChooser>(rowsOf<Square>(), 0, 20);
    list->maxPageItem = 3;
    const auto window = make<ScrollContainer>(list, 600, 200);
    window->moveTo(300, 100);
    screen->addChild(window);
    fill(list, 5);

    drag({305, 125}, {305, 125});
    EXPECT_EQ(tapped, "b");
    drag({305, 105}, {305, 145}); // a drag of the window
    EXPECT_EQ(tapped, "b");
    drag({305, 142}, {305, 142});
    EXPECT_EQ(tapped, "bc");

    list->onPgDown();
    drag({305, 105}, {305, 105});
    EXPECT_EQ(tapped, "bcd");
    drag({305, 142}, {305, 142}); // an empty slot
    EXPECT_EQ(tapped, "bcd");
}

TEST_F(BatchedList, KeepsItsRowsAndShowsTheirChangesWithTheNextRefresh)
{
    const auto list = make<BaseQuadBatchChooser>(rowsOf<Square>(), 0, 20);
    list->maxPageItem = 2;
    screen->addChild(list);
    fill(list, 3);
    const Ref<BaseView> first = list->viewList[0];
    drag({5, 5}, {5, 5});
    EXPECT_EQ(list->width(), 10);
    list->refresh();
    EXPECT_EQ(list->width(), 20);
    list->onPgDown();
    EXPECT_EQ(list->width(), 10);
    list->onPgDown();
    EXPECT_TRUE(list->viewList[0] == first);

    list->dataList.push_back("d");
    list->refresh();
    EXPECT_EQ(list->viewList[0]->config.text(), "a");
    list->onPgDown();
    EXPECT_EQ(list->viewList.back()->config.text(), "d");

    list->setY(-7);
    fill(list, 3);
    EXPECT_TRUE(first->disposed());
    EXPECT_EQ(list->y(), -7);
}

TEST_F(BatchedList, StandsInAGrid)
{
    const auto grid = make<CustomizeQuadBatchChooser>(rowsOf<Square>(), 20, 30, 5);
    grid->scrollShowNum = 3;
    fill(grid, 8);
    EXPECT_EQ(grid->viewList[6]->x(), -20);
    EXPECT_EQ(grid->viewList[6]->y(), 45);
    grid->autoLastSetData(grid->dataList, 23);
    EXPECT_EQ(grid->y(), -60);
}

} // namespace
