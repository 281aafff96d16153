#include "Box.h"
#include "engine/Clock.h"
#include "engine/display/Screen.h"

#include <gtest/gtest.h>

namespace {

constexpr Point onFirst{10, 10}, onSecond{10, 60}, nowhere{600, 900};

// A list with two buttons, one below the other, and the touches that each has heard.
struct Touching : testing::Test {
    Ref<Screen> screen = make<Screen>(640, 960);
    Ref<Container> list = make<Container>();
    Ref<Box> first = make<Box>(100, 50), second = make<Box>(100, 50);
    std::string heard;

    void SetUp() override
    {
        second->setY(50);
        list->addChild(first);
        list->addChild(second);
        screen->addChild(list);
        follow(*first, "1");
        follow(*second, "2");
        follow(*list, "L");
    }

    void follow(DisplayObject& object, const std::string& name)
    {
        object.onTouch(
            [this, name](const Touch& touch) { heard += name + "bmec"[static_cast<int>(touch.phase)] + ' '; });
    }

    void tap(Point place, double secondsLater = 1)
    {
        advanceClock(secondsLater);
        screen->fingerDown(0, place, now());
        screen->fingerUp(0, place, now());
    }
};

}

TEST_F(Touching, goesToTheChainThatItBeganWith)
{
    screen->fingerDown(0, onFirst, 0);
    screen->fingerDown(1, onSecond, 0);
    screen->fingerMoved(0, onSecond, 0);
    list->addChild(first); // still on the stage, now on top
    screen->fingerUp(1, nowhere, 0);
    screen->fingerUp(0, nowhere, 0);
    screen->fingerUp(0, onFirst, 0); // lifted already
    EXPECT_EQ(heard, "1b Lb 2b Lb 1m Lm 2e Le 1e Le ");
}

TEST_F(Touching, aHandlerMayDisposeItsListWhileASecondFingerLiesOnAnotherButton)
{
    follow(*screen, "S");
    first->onTouch([shown = list.get()](const Touch& touch) {
        if (touch.ended())
            shown->dispose();
    });
    first->onTouch([&](const Touch&) { heard += "after "; });
    screen->fingerDown(0, onFirst, 0);
    screen->fingerDown(1, onSecond, 0);
    heard.clear();
    list.reset();
    second.reset();
    screen->fingerUp(0, onFirst, 0);
    EXPECT_EQ(heard, "1e 2c Lc Se ");
    screen->fingerMoved(1, onSecond, 0);
    screen->fingerUp(1, onSecond, 0);
    EXPECT_EQ(heard, "1e 2c Lc Se Sm Se ");
}

TEST_F(Touching, aHandlerMayCloseItsDialogAndGoOn)
{
    struct Dialog : Container {
        bool& isGone;
        explicit Dialog(bool& isGone) : isGone(isGone) { }
        ~Dialog() override { isGone = true; }
    };
    bool isGone = false;
    DisplayObject* dialog = nullptr;
    {
        const auto shown = make<Dialog>(isGone);
        shown->addChild(first);
        screen->addChild(shown);
        dialog = shown.get();
    }
    first->onTouch([&](const Touch& touch) {
        if (!touch.ended())
            return;
        dialog->dispose();
        EXPECT_FALSE(isGone);
    });
    tap(onFirst);
    EXPECT_TRUE(isGone);
}

TEST_F(Touching, isCancelledForWhatLeavesTheStageAndNeverAimedAnew)
{
    const Ref<Box> beneath = make<Box>(640, 960);
    follow(*beneath, "B");
    screen->addChildAt(beneath, 0);
    screen->fingerDown(0, onFirst, 0);
    list->removeChild(first.get());
    screen->fingerMoved(0, onFirst, 0);
    list->addChild(first);
    screen->fingerUp(0, onFirst, 0);
    EXPECT_EQ(heard, "1b Lb 1c Lm Le ");
}

TEST_F(Touching, reachesTheListBehindAButtonThatTakesItOff)
{
    first->onTouch([&](const Touch& touch) {
        if (touch.ended())
            list->removeFromParent();
    });
    tap(onFirst);
    EXPECT_EQ(heard, "1b Lb 1e Le ");

    heard.clear();
    screen->addChild(list);
    second->onTouch([&](const Touch&) { list->removeFromParent(); });
    tap(onSecond); // the list never heard this touch begin, so it need not hear its end
    EXPECT_EQ(heard, "2b 2c ");
}

TEST_F(Touching, findsOnlyWhatCanBeSeenOrIsTransparent)
{
    const Ref<Box> cover = make<Box>(640, 960);
    follow(*cover, "C");
    screen->addChild(cover);

    cover->setAlpha(0);
    tap(onFirst);
    cover->setTouchable(false);
    tap(onFirst);
    cover->setTouchable(true);
    cover->setVisible(false);
    tap(onFirst);
    cover->setVisible(true);
    cover->setScale(0);
    tap(onFirst);
    EXPECT_EQ(heard, "Cb Ce 1b Lb 1e Le 1b Lb 1e Le 1b Lb 1e Le ");

    heard.clear();
    list->setY(20);
    list->setClip(Rectangle{0, 0, 100, 50}); // hides the second button
    tap({10, 15});
    tap({10, 75});
    tap({10, 65});
    EXPECT_EQ(heard, "1b Lb 1e Le ");
}

TEST_F(Touching, endsWhenTheSystemTakesTheFingersAway)
{
    screen->fingerDown(0, onFirst, 0);
    screen->fingerDown(1, onSecond, 0);
    screen->cancelTouches();
    screen->fingerUp(0, onFirst, 0);
    EXPECT_EQ(heard, "1b Lb 2b Lb 1c Lc 2c Lc ");
}

TEST_F(Touching, isOneTapForADoubleTapThatHasOpenedOrClosedSomething)
{
    constexpr double soon = 0.3;
    constexpr Point beside{25, 25};
    const Ref<Box> dialog = make<Box>(640, 960);
    follow(*dialog, "D");
    const auto toggle = [&](const Touch& touch) {
        if (touch.ended())
            dialog->parent() ? dialog->removeFromParent() : screen->addChild(dialog);
    };

    first->onTouch([&](const Touch& touch) {
        if (!touch.ended())
            return;
        first->dispose();
        first = make<Box>(100, 50);
        follow(*first, "1");
        list->addChild(first);
    });
    tap(onFirst);
    tap(onFirst, soon); // the list has only been drawn anew: these are two
    EXPECT_EQ(heard, "1b Lb 1e Le 1b Lb 1e Le ");

    first->onTouch(toggle);
    dialog->onTouch(toggle);
    heard.clear();
    tap(onFirst);
    tap(beside, soon);
    EXPECT_EQ(heard, "1b Lb 1e Le ");
    tap(onFirst, soon); // who taps on and on gets through
    tap(beside, soon);
    EXPECT_EQ(heard, "1b Lb 1e Le Db De ");
    tap(onSecond, 0); // elsewhere
    EXPECT_EQ(heard, "1b Lb 1e Le Db De 2b Lb 2e Le ");
}
