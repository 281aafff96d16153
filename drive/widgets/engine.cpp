#include "drive/Widgets.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/GameText.h"
#include "toolkit/ScrollContainer.h"

namespace {

constexpr double RowHeight = 48;
constexpr const char* Sentence = "The last lantern of the harbour burns until the ferry is home.";

class SampleRow : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const Colour colour = dataIndex % 2 == 0 ? 0x46505e : 0x5a6676;
        put(make<Quad>(260 * design().scale, RowHeight * design().scale, colour), -130, -RowHeight / 2);
        addListText(240, RowHeight, -120, -RowHeight / 2, config.text(), 22);
    }
};

void showTexts(GameLayer& layer)
{
    double y = 20;
    for (const double size : {18.0, 26.0, 38.0}) {
        layer.put(make<GameText>(600, size * 1.5, "Wayfarer 行者 Lv.40", White, true, size), 20, y);
        y += size * 1.5 + 6;
    }
    layer.put(make<GameText>(280, 90, Sentence, White, false, 24, "Shadow"), 20, 180);
    layer.put(make<GameText>(280, 32, Sentence, 0xffd54a, false, 24, "Shadow"), 340, 210);
}

void showButtons(GameLayer& layer)
{
    layer.setPngBtn(120, 320, "btn_buybag");
    layer.setPngBtn(320, 320, "btn_buybag", {}, {}, {}, "btn_png_down");
    layer.setBtn(520, 320, "btn_exchange_c");
}

void showList(GameLayer& layer)
{
    std::vector<Value> rows;
    for (int i = 1; i <= 12; ++i)
        rows.push_back("Row " + std::to_string(i));
    auto list = make<BaseChooser>(rowsOf<SampleRow>(), 0, RowHeight);
    list->setData(rows);
    auto window = layer.put(make<ScrollContainer>(list, 260, 220), 150, 390);
}

void showBars(GameLayer& layer)
{
    double y = 640;
    for (const double value : {0.0, 0.4, 1.0}) {
        layer.put(make<GameProgressBar>("refine_bar", "refine_frame"), 20, y)->change(value);
        y += 60;
    }
}

// A picture, and the same one leaning back.
void showCorners(GameLayer& layer)
{
    layer.putImage("scroll_hero_40009", 390, 490);
    const auto leaning = layer.putImage("scroll_hero_40009", 540, 490);
    const double width = leaning->width(), height = leaning->height();
    leaning->setCorner(Image::TopLeft, {width * 0.25, height * 0.2});
    leaning->setCorner(Image::TopRight, {width * 0.75, height * 0.2});
}

void showSparks(GameLayer& layer)
{
    const auto sparks = layer.put(GameAssetManager::getParticle("upbomb", "upbomb"), 530, 720);
    sparks->setScale(design().scale);
    scheduler().add(sparks.get());
    sparks->start();
}

// What the engine draws, on one sheet: texts, buttons up and down, a clipped list that scrolls,
// bars, a picture with free corners, and sparks.
const WidgetScene engine("engine", [](GameLayer& layer) {
    showTexts(layer);
    showButtons(layer);
    showList(layer);
    showBars(layer);
    showCorners(layer);
    showSparks(layer);
});

} // namespace
