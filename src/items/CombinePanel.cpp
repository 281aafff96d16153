#include "items/CombinePanel.h"

#include "core/BagController.h"
#include "core/CombineLayout.h"
#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

namespace {

// The server counts most heights from the middle of the screen.
constexpr double MiddleOfScreen = DesignStage::rawHeight / 2.0 - 488;

// From the upper left corner of a cell, in design units.
constexpr double IconInset = 4, CellMiddle = 33;
constexpr double NameTop = 68, CountTop = 92, TextWidth = 116, TextHeight = 24, TextSize = 20;

constexpr double TargetTop = -46; // from the middle of the strip

enum Text { Question = 10060, Have = 10198 };

Value rowOf(const Value& id)
{
    return kindOfId(id) == ObjectKind::Equip ? DataModel::equipList[id] : DataModel::itemList[id];
}

// The picture of a thing between the two pictures of its cell, and its name below.
void addCell(BaseSprite& view, Point corner, const Value& config)
{
    const Value thing = rowOf(config["id"]);
    const auto add = [&](const Value& picture, double inset) {
        view.put(GameAssetManager::getIMG(picture.text(), false, false), corner.x + inset, corner.y + inset);
    };
    add(config["bg"], 0);
    add(thing["className"], IconInset);
    add(config["fg"], 0);
    view.put(make<QuadText>(thing["name"].text(), TextSize, White, TextWidth, TextHeight),
        corner.x + CellMiddle - TextWidth / 2, corner.y + NameTop);
}

} // namespace

void CombinePanel::build()
{
    BasePanel::build();
    if (const Value layout = combineLayout(); layout.truthy())
        do_init(layout);
}

void CombinePanel::do_init(const Value& layout)
{
    const Value ground = layout["bg"], strip = layout["scroll"], button = layout["btn"];
    putImage(ground["name"].text(), ground["x"].toNumber(), MiddleOfScreen + ground["y"].toNumber());

    const double pitch = strip["itemWidth"].toNumber(), width = strip["width"].toNumber();
    const auto target = [this](int index, const Value& entry) -> Ref<BaseView> {
        return make<CombineView>(index, entry, [this, id = entry["id"]] { choose(id); });
    };
    const auto targets = make<BaseQuadBatchChooser>(target, pitch, 0);
    const auto window = put(
        make<ScrollContainer>(targets, width, pitch), strip["x"].toNumber(), MiddleOfScreen + strip["y"].toNumber());
    targets->setData(strip["list"]);
    window->setCorrectHead((pitch - width) / 2);

    itemChooser = put(make<BaseQuadBatchChooser>(rowsOf<CombineItemView>(), pitch, 0), 0, MiddleOfScreen);
    PngBtn(button["x"].toNumber(), button["y"].toNumber(), button["name"].text(), [this] { ask(); });
}

void CombinePanel::choose(const Value& target)
{
    combineId = target.text();
    const Value recipe = DataModel::equipList[target]["needCombineItem"], layout = combineLayout();
    if (recipe.isNull())
        return;
    std::vector<Value> cells;
    recipe.each([&](std::string_view id, const Value& count) {
        cells.push_back(
            Value::object({{"id", id}, {"bg", layout["itemBg"]}, {"fg", layout["itemFg"]}, {"count", count}}));
    });
    itemChooser->setData(std::move(cells));
}

// The cells are empty from then on, until a thing is tapped again.
void CombinePanel::ask()
{
    stage().addMsgboxPanel(getText(Question), Box::YesNo, whileAlive(this, [this] {
        itemChooser->flush();
        make<BagController>()->combineItem(Value::object({{"id", combineId}}));
    }));
}

void CombineView::build()
{
    BaseQuadBatch::build();
    addCell(*this, {-CellMiddle, TargetTop}, config);
}

void CombineItemView::build()
{
    BaseQuadBatch::build();
    const Value place = combineLayout()["itemPos"][dataIndex];
    if (place.isNull())
        return;
    const Point corner{place[0].toNumber(), place[1].toNumber()};
    addCell(*this, corner, config);
    const std::string count = getText(Have) + std::to_string(DataModel::roleItemList[config["id"]]["num"].toInt()) + "/"
        + config["count"].text();
    put(make<QuadText>(count, TextSize, White, TextWidth, TextHeight), corner.x + CellMiddle - TextWidth / 2,
        corner.y + CountTop);
}
