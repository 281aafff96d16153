#include "engine/platform/NativeText.h"
#include "engine/display/Quad.h"
#include "engine/display/Screen.h"

#include <gtest/gtest.h>

namespace {

using Key = NativeText::Key;

TEST(NativeText, TypesAtItsCaretWhatIsAllowed)
{
    const auto field = make<NativeText>();
    int changes = 0;
    field->on("change", [&] { ++changes; });
    field->type("水行 Ann");
    field->press(Key::Home);
    field->press(Key::Right);
    field->type("é");
    field->press(Key::Delete);
    field->press(Key::Backspace);
    field->press(Key::Backspace);
    field->press(Key::Backspace); // nothing is left before the caret
    EXPECT_EQ(field->text(), " Ann");
    EXPECT_EQ(changes, 5);

    field->setText("");
    field->setRestrict("0-9");
    field->setMaxChars(4);
    field->type("1a2-3 456");
    EXPECT_EQ(field->text(), "1234");
    EXPECT_EQ(changes, 6);
}

// Where the caret stands in a field of 200 pixels.
Point caretOf(const NativeText& field)
{
    const DisplayObject& caret = *field.childAt(1);
    return {caret.x(), caret.y()};
}

TEST(NativeText, KeepsItsCaretInSight)
{
    const std::string longText = "A text that is much longer than the field in which it was typed";
    for (const int lines : {1, 2}) {
        const auto field = make<NativeText>(lines);
        field->setFieldWidth(200);
        field->setText(longText);
        EXPECT_TRUE(field->bounds().contains(caretOf(*field))) << lines;
        EXPECT_GT(caretOf(*field).x, lines == 1 ? 190 : 2);
        field->press(Key::Home);
        EXPECT_LT(caretOf(*field).x, 10);
        EXPECT_LT(caretOf(*field).y, 10);
    }
}

TEST(NativeText, LosesItsFocusAfterTheButtonHasActed)
{
    const auto screen = make<Screen>(640, 960);
    const auto button = make<Quad>(100, 100);
    const auto field = make<NativeText>(), other = make<NativeText>();
    field->setY(200);
    other->setY(300);
    screen->addChild(button);
    screen->addChild(field);
    screen->addChild(other);
    std::string told;
    field->on("focusIn", [&] { told += "in "; });
    field->on("focusOut", [&] { told += "out "; });
    button->onTouch([&](const Touch& touch) {
        if (touch.ended())
            told += field->hasFocus() ? "sent " : "lost ";
    });
    const auto tap = [&](Point place) {
        screen->fingerDown(1, place, 0);
        screen->fingerUp(1, place, 0);
        NativeText::touchEnded();
    };
    tap({10, 210});
    tap({10, 10});
    EXPECT_EQ(told, "in sent out ");
    tap({10, 210});
    tap({10, 310});
    EXPECT_EQ(NativeText::focused(), other.get());
    other->setEditable(false);
    tap({10, 310});
    EXPECT_EQ(NativeText::focused(), nullptr);
    other->setEditable(true);
    tap({10, 310});
    other->removeFromParent();
    EXPECT_EQ(NativeText::focused(), nullptr);
}

} // namespace
