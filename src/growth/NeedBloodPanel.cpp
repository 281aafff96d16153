#include "growth/NeedBloodPanel.h"

#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int Title = 10148;

// From the middle of the sheet, in design units.
constexpr Rectangle TitleBox{-240, -185, 480, 50};
constexpr double GridTop = -115, CellWidth = 130, CellHeight = 110;
constexpr int CellsInLine = 4;

// From the middle of a cell.
constexpr double SignY = -16;
constexpr Rectangle CountBox{32, -31, 34, 30}, NameBox{-63, 16, 126, 36};

class BloodNeedView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const Value blood = DataModel::bloodafterList[config["id"]];
        putImage("s_" + blood["className"].text(), 0, SignY);
        putImage("bloodframe_a", 0, SignY);
        if (config["count"].truthy())
            addShadowedText(CountBox, "x " + config["count"].text(), 24);
        addShadowedText(NameBox, blood["name"].text(), 22, White, "center");
    }
};

} // namespace

NeedBloodPanel::NeedBloodPanel(Value skill) : _skill(std::move(skill)) { }

void NeedBloodPanel::build()
{
    InfoSheet::build();
    put(make<QuadText>(getText(Title), 40, White, TitleBox.width, TitleBox.height), TitleBox.x, TitleBox.y);
    std::vector<Value> cells;
    for (const auto& [blood, count] : _skill["needBlood"].entries())
        cells.push_back(Value::object({{"id", blood}, {"count", count}}));
    const auto grid = put(make<BaseChooser>(rowsOf<BloodNeedView>(), CellWidth, CellHeight, CellsInLine), 0, GridTop);
    grid->setData(std::move(cells));
    putCloseButton("btn_sure_a");
}
