#include "social/NormalCityView.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/NationalWarController.h"
#include "social/NationalWarPanel.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

namespace {

enum Text { Nobody = 10127, TitleInTarquell = 19252 };

// From the middle of the screen's upper edge, in design units: three boards, one below the other.
constexpr double HeadY = 90, ListY = 415, ButtonsY = 805;
constexpr double ListTop = 190, ListWidth = 640, ListHeight = 450, RowHeight = 127;
constexpr double ButtonPitch = 60;
constexpr Rectangle NameField{-280, 25, 555, 38}, StepsField{-145, 85, 119, 26}, DefencesField{125, 85, 149, 26},
    OwnerField{-145, 127, 419, 26};
constexpr double NameSize = 32, TextSize = 28;
constexpr double Darkness = 0.2;

constexpr double WithdrawX = 240; // from the middle of a row
constexpr const char* BeforeTitle = "           ";

}

void NormalCityView::build()
{
    BaseSprite::build();
    coverScreen(Darkness);
    putImage("normalCity_bg1", 0, HeadY);
    putImage("normalCity_bg2", 0, ListY);
    putImage("normalCity_bg3", 0, ButtonsY);
    addTexts();
    addButtons();
    _garrison = make<BaseChooser>(rowsOf<GarrisonView>(), 0, RowHeight);
    put(make<ScrollContainer>(_garrison, ListWidth, ListHeight), 0, ListTop);
    show(_city);
}

void NormalCityView::addTexts()
{
    const auto add = [this](const Rectangle& field, const std::string& text, double size) {
        return put(make<QuadText>(text, size, White, field.width, field.height), field.x, field.y);
    };
    add(NameField, DataModel::cityState[_city["id"]]["INFO"].text(), NameSize);
    _steps = add(StepsField, "", TextSize);
    _defences = add(DefencesField, "", TextSize);
    _owner = add(OwnerField, "", TextSize);
}

void NormalCityView::addButtons()
{
    double y = ButtonsY - 2 * ButtonPitch;
    const auto add = [&](const char* picture, Action action) {
        setBtn(0, y, picture, std::move(action));
        y += ButtonPitch;
    };
    const Value id = _city["id"];
    add("btn_move", [id] { make<NationalWarController>()->playerMove(id); });
    add("btn_attack", [id] { make<NationalWarController>()->attack(id); });
    add("btn_garrison", [id] { make<NationalWarController>()->garrison(id); });
    add("btn_nationalWar_refresh", [this] { ask(); });
    add("btn_cancle", [this] { dispose(); });
}

void NormalCityView::ask()
{
    make<NationalWarController>()->refresh(_city["id"]);
}

void NormalCityView::refresh()
{
    show(DataModel::cityState[_city["id"]]);
}

void NormalCityView::show(const Value& city)
{
    _steps->setText(DataModel::roleState["steps"].text());
    _defences->setText(DataModel::roleState["defcount"].text());
    const Value owner = city["countryName"];
    const bool isHeld = owner.isSet();
    _owner->setText(isHeld ? owner.text() : getText(Nobody));
    _garrison->setData(city["garrisonPlayer"]);
}

void GarrisonView::build()
{
    PlayerRow::build();
    tell({nameWithServer(), level() + BeforeTitle + NationalWarPanel::titleText(config["title"], TitleInTarquell),
        "Has been attacked: " + config["count"].text() + "  times"});
    if (isPlayer())
        setBtn(WithdrawX, 0, "btn_evacuation", [] { make<NationalWarController>()->evacuation(); });
}

// Another server may have a player with the same id.
bool GarrisonView::isPlayer() const
{
    return config["country"].same(DataModel::roleState["country"]) && config["id"].same(DataModel::userObject->id)
        && config["server"].same(stage().connectPath);
}
