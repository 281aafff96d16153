#include "drive/Widgets.h"
#include "engine/display/Quad.h"
#include "engine/platform/NativeText.h"
#include "toolkit/BaseSprite.h"
#include "toolkit/GameText.h"
#include "toolkit/QuadText.h"

namespace {

constexpr const char* Sentence = "The last lantern of the harbour burns until the ferry is home. 渡船回家之前,灯不灭。";

// A box in which a text lies, so that its size and its place can be judged.
void showBox(GameLayer& layer, double x, double y, double width, double height, Colour colour = 0x46505e)
{
    auto box = layer.put(make<Quad>(width * design().scale, height * design().scale, colour), x, y);
    box->setTouchable(false);
}

// The game's own font: sizes, both scripts, shrunk into its box, with a ground, coloured by letter.
const WidgetScene texts("texts", [](GameLayer& layer) {
    double y = 20;
    for (const double size : {16.0, 24.0, 36.0}) {
        showBox(layer, 20, y, 600, size * 1.5);
        layer.put(make<QuadText>("Lv.40 Wayfarer 行者 +1,024", size, White, 600, size * 1.5, "left"), 20, y);
        y += size * 1.5 + 16;
    }
    showBox(layer, 20, y, 180, 40);
    layer.put(make<QuadText>("Much too long for this box", 30, 0xffe9a8, 180, 40), 20, y);
    showBox(layer, 320, y, 200, 40, 0xe8dcc0);
    layer.put(make<QuadText>("Lv.82 灯匠", 24, White, 200, 40, "center", "center", true), 320, y);
    y += 60;
    showBox(layer, 20, y, 570, 20);
    auto chat = layer.put(make<ChatText>(std::string("行者 Ann: ") + Sentence, 30, White, 570, 20, "left"), 20, y);
    chat->setTextColor(0, 6, 0x6fd3ff);
    y += 20 + chat->offsetY() + 40;
    showBox(layer, 20, y, 570, 20);
    layer.put(make<ChatText>("The next line of the chat.", 30, White, 570, 20, "left"), 20, y);
});

// The fonts of the system, with glow, shadow and neither.
const WidgetScene systemTexts("system-texts", [](GameLayer& layer) {
    double y = 20;
    for (const double size : {14.0, 20.0, 32.0}) {
        layer.put(make<GameText>(600, size * 1.6, "Glow 灯光 around white", White, true, size), 20, y);
        y += size * 1.6 + 8;
        layer.put(make<GameText>(600, size * 1.6, "Shadow 影子 below yellow", 0xffd54a, true, size, "Shadow"), 20, y);
        y += size * 1.6 + 8;
        layer.put(make<GameText>(600, size * 1.6, "Plain, regular 平常", 0xd8e4ee, false, size, "none"), 20, y);
        y += size * 1.6 + 24;
    }
    showBox(layer, 20, y, 280, 130);
    layer.put(make<GameText>(280, 130, Sentence, White, false, 24, "none"), 20, y);
    showBox(layer, 340, y, 280, 60);
    layer.put(make<GameText>(280, 60, Sentence, White, false, 24, "none"), 340, y);
    layer.put(make<GameText>(280, 60, "Black on light", Black, true, 28), 340, y + 70);
});

// Fields of the system: one with the focus, a password, a number, and one of three lines.
const WidgetScene fields("fields", [](GameLayer& layer) {
    double y = 20;
    const auto show = [&](int lines, const std::string& text) {
        auto field = make<NativeText>(lines);
        field->setFontSize(static_cast<int>(28 * design().scale));
        field->setColor(White);
        field->setFieldWidth(400 * design().scale);
        field->setText(text);
        field->moveTo(design().deltaWidth() + 20 * design().scale, design().deltaHeight() + y * design().scale);
        showBox(layer, 20, y, 400, field->height() / design().scale);
        NativeText::layer().addChild(field);
        y += field->height() / design().scale + 20;
        return field;
    };
    show(1, "Wayfarer 行者");
    show(1, "secret")->setDisplayAsPassword(true);
    show(1, "12")->setTextAlign("center");
    show(1, Sentence);
    show(3, Sentence)->assignFocus();
});

} // namespace
