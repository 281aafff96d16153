#include "lineup/FormationScreen.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

// In design units, from the panel's origin.
constexpr double PanelY = 425;
constexpr Point BoardPlace{0, 55}, ExitPlace{262, -372};

constexpr double NumberWidth = 120, NumberHeight = 36;

// The signs of the places.
constexpr int SignsInRow = 3;
constexpr double SignPitch = 96, SignRow = 92;
constexpr Point FlameShift{0, -8};
constexpr double FlameRate = 12;

constexpr int TooFewItems = 20005; // text

}

// --- The screen

FormationScreen::FormationScreen(std::string board, std::vector<std::string> sets, Formation form)
    : BasePanel(0, PanelY), _board(std::move(board)), _sets(std::move(sets)), _form(form)
{
    _sets.insert(_sets.end(), {"pvpForm2", "BG_myForm", "Star", "Fire"});
}

void FormationScreen::build()
{
    BasePanel::build();
    _ground = make<Backdrop>(*this,
        Backdrop::Style{
            .sets = _sets, .picture = "BG_myForm", .hides = Backdrop::BothBars, .shown = [this] { show(); }});
}

void FormationScreen::show()
{
    setForm(_form.index); // not earlier: some screens are never shown
    if (!_board.empty())
        putImage(_board, BoardPlace.x, BoardPlace.y);
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [this] { exit(); });
    init();
    refresh();
}

void FormationScreen::dataChanged(std::string_view what)
{
    if (what == "formationlist")
        refresh();
}

// --- What several of them show

void putNumber(BaseSprite& parent, Point place, const std::string& text, double size)
{
    parent.put(make<QuadText>(text, size, White, NumberWidth, NumberHeight), place.x - NumberWidth / 2,
        place.y - NumberHeight / 2);
}

Ref<Image> putShape(BaseSprite& parent, const Formation& form, Point place)
{
    if (form.level() == 0)
        return nullptr;
    parent.putImage(form.picture("liangxian_f"), place.x, place.y);
    return parent.putImage(form.picture(form.level() == Formation::TopLevel ? "form_f" : "form_pf"), place.x, place.y);
}

Pulse breath(double milliseconds, double opacity)
{
    return {.interval = milliseconds, .first = opacity, .steps = {{40, -0.02}, {20, 0.04}, {20, 0}}};
}

void WenZiSprite::build()
{
    BaseSprite::build();
    for (int place = 0; place < Formation::Places; ++place) {
        const int level = _formation.placeLevel(place);
        const Point at{(place % SignsInRow - 1) * SignPitch, place / SignsInRow * SignRow};
        if (level == Formation::TopLevel) {
            const auto flame
                = put(GameAssetManager::getMC("huoyan", FlameRate), at.x + FlameShift.x, at.y + FlameShift.y);
            scheduler().add(flame.get());
        }
        putImage((level > 0 ? "wenzi_p" : "wenzi_f") + std::to_string(place), at.x, at.y);
    }
}

// --- The price

void askToRaise(int question, const Value& item, int price, Action raise, const std::function<int()>& obstacle)
{
    const auto pay = [item, price, raise = std::move(raise), obstacle] {
        const bool hasEnough = DataModel::roleItemList[item]["num"].toInt() >= price;
        if (const int missing = obstacle(); missing != 0 || !hasEnough)
            stage().addMsgboxPanel(getText(missing != 0 ? missing : TooFewItems), Box::Ok);
        else
            raise();
    };
    const Value terms = Value::object({{"rank", price}, {"item", DataModel::itemList[item]["name"]}});
    stage().addMsgboxPanel(getText(question, terms), Box::YesNo, pay);
}
