#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "drive/Widgets.h"
#include "engine/display/Image.h"
#include "toolkit/BaseHeroPanel.h"
#include "toolkit/BaseQuadBatchChooser.h"
#include "toolkit/ScrollContainer.h"

namespace {

// A hero screen without anything else: the player's heroes in a strip, and the card of the chosen one.
class HeroScreen : public BaseHeroPanel {
public:
    HeroScreen() : BaseHeroPanel(0, 488) { }

protected:
    void build() override
    {
        BaseHeroPanel::build();
        initHeroBlock();
        addScrollHero([this](const ScrollChooseHeroView& row) { show(row.config["id"].text(), &row); });
        _scrollPanel->setItems(DataModel::roleCardList);
        show(ScrollPanel::curHeroId);
    }

private:
    void show(const std::string& hero, const BaseView* row = nullptr)
    {
        setHeroCard(hero);
        _scrollPanel->refreshChooser(row);
    }
};

// Eleven heroes; the first three stand in the team.
const WidgetScene heroes("heroes", [](GameLayer& layer) {
    DataModel::userObject = make<UserObject>();
    DataModel::roleCardList = Value::object();
    for (int i = 1; i <= 11; ++i)
        DataModel::roleCardList.set(i,
            make<CardObject>(
                Value::object({{"id", i}, {"card_id", 40000 + i}, {"place", i <= 3 ? i : -1}, {"level", 9 * i}})));
    ScrollPanel::curHeroId = "2";
    layer.addChild(make<HeroScreen>());
});

// An item with its name and purpose; a tap marks it.
class ItemRow : public BaseQuadBatch {
public:
    using BaseQuadBatch::BaseQuadBatch;

protected:
    void build() override
    {
        BaseQuadBatch::build();
        putImage("com_frame_bg", FrameX);
        putImage(config["className"].text(), FrameX);
        putImage("com_frame_fg", FrameX);
        _mark = putImage("scroll_choose_fg", FrameX);
        _mark->setVisible(false);
        put(make<QuadText>(config["name"].text(), 24, White, 300, 40, "left"), -150, -50);
        put(make<QuadText>(config["info"].text(), 16, 0xffe0a0, 380, 50, "left"), -150, -15);
    }
    void onTouchEnd(const Touch&) override
    {
        _mark->setVisible(!_mark->visible());
        parentView->refresh();
    }

private:
    static constexpr double FrameX = -220;

    Ref<Image> _mark;
};

// A long list, drawn in two batches.
const WidgetScene items("items", [](GameLayer& layer) {
    auto list = make<BaseQuadBatchChooser>(rowsOf<ItemRow>(), 0, 120);
    auto window = layer.put(make<ScrollContainer>(list, 560, 800), 320, 80);
    list->setData(DataModel::itemList);
});

} // namespace
