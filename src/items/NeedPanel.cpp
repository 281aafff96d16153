#include "items/NeedPanel.h"

#include "core/BagController.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "toolkit/GameButton.h"
#include "toolkit/InfoSheet.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

// From the middle of the dialog, in design units.
constexpr Point TitlePlace{0, -160};
constexpr double NeedPitch = 120, NeedY = -30;
constexpr double ButtonX = 130, ButtonY = 150;
constexpr double CountTop = 46, CountWidth = 116, CountHeight = 32, CountSize = 26;
constexpr double TitleWidth = 400, TitleSize = 32;
constexpr Colour Enough = 0x33cc00, Short = 0xff0000;

enum Text { TooFew = 10061, Title = 17064 };

}

void NeedPanel::build()
{
    InputDialog::build();
    coverScreen();
    InfoSheet::putPlates(*this);
    put(make<QuadText>(getText(Title), TitleSize, White, TitleWidth, TitleSize), TitlePlace.x - TitleWidth / 2,
        TitlePlace.y - TitleSize / 2);

    _needs = itemMaterials(DataModel::itemList[_item]["need"]);
    double x = -NeedPitch * (static_cast<double>(_needs.size()) - 1) / 2;
    for (const Material& need : _needs) {
        put(make<NeedView>(need), x, NeedY);
        x += NeedPitch;
    }
    setPngBtn(-ButtonX, ButtonY, "btn_compound_a", [this] { compound(); });
    setPngBtn(ButtonX, ButtonY, "btn_close_a", [this] { dispose(); });
}

void NeedPanel::compound()
{
    if (!std::ranges::all_of(_needs, &Material::isEnough)) {
        stage().addMsgboxPanel(getText(TooFew), Box::Ok);
        return;
    }
    const auto bag = make<BagController>();
    bag->callback = whileAlive(this, [this] { dispose(); });
    bag->useItem(Value::object({{"item_id", _item}}));
}

void NeedView::build()
{
    BaseSprite::build();
    put(_need.frame);
    const std::string count = std::to_string(_need.held) + "/" + std::to_string(_need.needed);
    put(make<QuadText>(count, CountSize, _need.isEnough() ? Enough : Short, CountWidth, CountHeight), -CountWidth / 2,
        CountTop);
}
