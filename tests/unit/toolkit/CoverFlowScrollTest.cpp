#include "toolkit/CoverFlowScroll.h"
#include "engine/Worker.h"
#include "engine/assets/ImageFile.h"
#include "engine/display/Screen.h"
#include "engine/storage/Files.h"
#include "toolkit/GameAssetManager.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

class CoverFlow : public testing::Test {
protected:
    CoverFlow()
    {
        const auto file = (std::filesystem::temp_directory_path() / "velmora-cover.png").string();
        writeFile(file, writePng({300, 400, std::vector<std::uint8_t>(300 * 400 * 4, 255)}));
        manager.addDownload(file, "cover");
        while (workerIsBusy())
            stepWorker();
        std::filesystem::remove(file);
    }

    Ref<CoverFlowScroll> show(int count, int init)
    {
        Value items = Value::list();
        for (int id = 0; id < count; ++id)
            items.push(Value::object({{"texture", "cover"}, {"id", id}}));
        auto flow
            = make<CoverFlowScroll>(items, init, [this](const Value& item) { told.push_back(item["id"].toInt()); });
        screen->disposeChildren();
        told.clear();
        screen->addChild(flow);
        return flow;
    }

    // Places on the stage from -1 at its left edge to 1 at its right one.
    void drag(double from, double to)
    {
        const auto at = [](double place) { return Point{320 + 320 * place, 300}; };
        screen->fingerDown(1, at(from), 0);
        screen->fingerMoved(1, at(to), 0);
        screen->fingerUp(1, at(to), 0);
        for (int step = 0; step < 60; ++step)
            screen->step();
    }

    GameAssetManager manager{1};
    Ref<Screen> screen = make<Screen>(640, 960);
    std::vector<int> told;
};

TEST_F(CoverFlow, StacksTheTurnedPicturesBehindTheMiddleOne)
{
    const auto flow = show(5, 2);
    const struct {
        double x, turn, scale;
    } fromBelow[] = {{634, 17.6625, 8.0 / 17}, {16, -17.1, 8.0 / 17}, {26, -16.5375, 0.5}, {330, 0.5625, 0.9}};
    const auto& cards = dynamic_cast<Container&>(*flow->childAt(0));
    ASSERT_EQ(cards.childCount(), 4);
    for (int i = 0; i < 4; ++i) {
        const auto& picture = dynamic_cast<CoverFlowImage&>(*cards.childAt(i));
        EXPECT_NEAR(picture.x(), fromBelow[i].x, 1e-9);
        EXPECT_NEAR(picture.rotationY(), fromBelow[i].turn, 1e-9);
        EXPECT_NEAR(picture.scaleX(), fromBelow[i].scale, 1e-9);
    }
    EXPECT_EQ(told, std::vector{2});
}

TEST_F(CoverFlow, ComesToRestOnAPicture)
{
    const struct {
        int init;
        double from, to;
        std::vector<int> told;
    } cases[] = {
        {2, -0.2, -0.5, {2, 3}}, // 2.3, released on the left
        {2, 0.4, 0.1, {2}}, // 2.3, released on the right
        {3, 0.1, 0.5, {3, 2}}, // 2.6
        {3, 0.125, 0.625, {3}}, // 2.5
        {7, 0.25, -0.75, {4}}, // no further than the last one
        {0, 0, 0, {0}},
    };
    for (const auto& [init, from, to, expected] : cases) {
        const auto flow = show(5, init);
        drag(from, to);
        EXPECT_EQ(told, expected) << init << ": " << from << " to " << to;
        EXPECT_EQ(flow->currentIndex(), expected.back());
    }
}

TEST_F(CoverFlow, MayEndInItsOwnCallAndBeEmpty)
{
    show(0, 0);
    drag(0, 0.5);
    const auto flow = make<CoverFlowScroll>(
        Value::list({Value::object({{"texture", "cover"}})}), 0, [this](const Value&) { screen->disposeChildren(); });
    screen->addChild(flow);
    EXPECT_TRUE(flow->disposed());
}

} // namespace
