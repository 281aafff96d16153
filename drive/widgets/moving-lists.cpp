#include "core/DataModel.h"
#include "drive/Widgets.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameFrame.h"
#include "toolkit/ScrollContainer.h"

// Lists that go sideways, turn pages or snap, each with the items of the static tables.
namespace {

// An item in its frame.
class ItemCell : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        setFrame(config["className"].text(), 0, 0, config["rare"].text(), false);
    }
};

// An item with its name on a plate.
class ItemPlate : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage("point_bg");
        setFrame(config["className"].text(), -232, 0, config["rare"].text(), false)->setScale(0.86);
        addShadowedText(400, 40, -160, -20, config["name"].text(), 28);
    }
};

std::vector<Value> firstItems(std::size_t count)
{
    auto items = DataModel::itemList.items();
    items.resize(std::min(items.size(), count));
    return items;
}

const WidgetScene strip("horizontal-list", [](GameLayer& layer) {
    const auto list = make<BaseChooser>(rowsOf<ItemCell>(), 120, 0);
    list->setData(firstItems(12));
    layer.put(make<ScrollContainer>(list, 560, 120), 320, 400);
});

const WidgetScene grid("grid", [](GameLayer& layer) {
    const auto list = make<CustomizeChooser>(rowsOf<ItemCell>(), 120, 120, 4);
    list->setData(firstItems(30));
    layer.put(make<ScrollContainer>(list, 560, 640), 320, 160);
});

const WidgetScene pages("paged-list", [](GameLayer& layer) {
    const auto list = make<BaseChooser>(rowsOf<ItemPlate>(), 0, 113);
    list->maxPageItem = 10;
    layer.put(Ref<GamePageInfo>(&list->setPageInfo()), 320, 860);
    list->setData(firstItems(37));
    layer.put(make<ScrollTargetListContainer>(list, 600, 700), 320, 120);
});

const WidgetScene snapping("snapping-strip", [](GameLayer& layer) {
    const auto list = make<BaseChooser>(rowsOf<ItemCell>(), 160, 0);
    list->setData(firstItems(9));
    const auto window = layer.put(make<ScrollTargetContainer>(list, 440, 120), 320, 400);
    const auto left = layer.put(make<GameSwitch>("mainArrow_c", "mainArrow_g", true), 50, 460);
    window->setRLSwitch(layer.put(make<GameSwitch>("mainArrow_c", "mainArrow_g"), 590, 460), left);
});

const WidgetScene badge("badge", [](GameLayer& layer) {
    layer.setPngBtn(220, 460, "btn_buybag")->roundVisbale(true);
    const auto pulsing = layer.setPngBtn(420, 460, "btn_buybag");
    pulsing->roundVisbale(true);
    pulsing->animation();
});

} // namespace
