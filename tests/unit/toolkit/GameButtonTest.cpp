#include "toolkit/GameButton.h"
#include "toolkit/GameAssetManager.h"

#include <gtest/gtest.h>

namespace {

class PlainButton : public GameButton {
public:
    PlainButton() : GameButton("plate") { }
    using GameButton::showPressed;
};

}

TEST(GameButton, ShrinksFromTheSizeThatItsScreenHasGivenIt)
{
    const GameAssetManager pictures(1);
    const auto button = make<PlainButton>();
    button->setScaleX(-0.8); // it may be mirrored
    button->setScaleY(1.2);
    button->showPressed(true);
    EXPECT_DOUBLE_EQ(button->scaleX(), -0.72);
    EXPECT_DOUBLE_EQ(button->scaleY(), 1.08);
    button->showPressed(false);
    EXPECT_EQ(button->scaleX(), -0.8);
    EXPECT_EQ(button->scaleY(), 1.2);
}
