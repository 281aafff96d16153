#include "activities/VIPInfoPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "toolkit/BaseQuadBatchChooser.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>

namespace {

// From the middle of the board, in design units.
constexpr double HeadingY = -255, ListTop = -230, ListHeight = 510, RowHeight = 420;
constexpr Rectangle MissingBox{-168, -267, 110, 24}, LevelBox{90, -270, 60, 30}; // the gaps of the heading

// From the middle of a row.
constexpr Rectangle TitleBox{-240, -182, 480, 40}, RightsBox{-240, -130, 490, 310};

constexpr Colour Gold = 0xffcc00, Red = 0xff5040;
constexpr int OwnLevel = 10182; // text

class VipView : public BaseQuadBatch {
public:
    using BaseQuadBatch::BaseQuadBatch;

protected:
    void build() override
    {
        BaseQuadBatch::build();
        putImage("vip_frame_new");
        std::string title = "VIP " + config["id"].text();
        if (config["id"].toInt() == DataModel::userObject->vip())
            title += " (" + getText(OwnLevel) + ")";
        write(TitleBox, title, 36, Gold);
        write(RightsBox, config["info"].text(), 30, White);
    }

private:
    void write(const Rectangle& box, const std::string& text, double size, Colour colour)
    {
        put(make<QuadText>(text, size, colour, box.width, box.height, "left", "top"), box.x, box.y);
    }
};

}

void VIPInfoPanel::build()
{
    _heading = "VIP_special";
    HelpBoard::build();
}

void VIPInfoPanel::showContent()
{
    const auto [level, missing] = DataModel::userObject->nextVip();
    putImage("vip_title_bottom", 0, HeadingY);
    put(make<QuadText>(std::to_string(missing), 20, Red, MissingBox.width, MissingBox.height), MissingBox.x,
        MissingBox.y);
    put(make<QuadText>(std::to_string(level), 25, Gold, LevelBox.width, LevelBox.height), LevelBox.x, LevelBox.y);

    std::vector<Value> levels = DataModel::vipList.items();
    std::erase_if(levels, [](const Value& row) { return row["id"].toInt() == 0; });
    sortRows(levels, {{"id", SortBy::Number}});
    const auto list = make<BaseQuadBatchChooser>(rowsOf<VipView>(), 0, RowHeight);
    const auto window = put(make<ScrollContainer>(list, BoardWidth, ListHeight), 0, ListTop);
    window->path = ScrollContainer::SCROLL_Y;
    const int own = std::clamp(DataModel::userObject->vip() - 1, 0, std::max(0, static_cast<int>(levels.size()) - 1));
    list->setData(std::move(levels));
    window->toTargetItem(own);
}

void VIPInfoPanel::leave()
{
    hub().open("addShopMainPanel");
}
