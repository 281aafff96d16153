#include "heroes/SkinCardPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "heroes/SkinCardController.h"
#include "toolkit/CoverFlowScroll.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"

#include <algorithm>

namespace {

enum Texts {
    TooFewGems = 10001,
    BuyThis = 10002,
    NoSkill = 10127,
    FirstLook = 18008,
    Owned = 18009,
    ComesWithEvolution = 18010,
    Gems = 18011,
    Gift = 18070,
};

// From the panel's origin, in design units.
constexpr double PanelHeight = 410;
constexpr Point ExitPlace{250, -252}, HelpPlace{10, -252};
constexpr Point UpperBoard{0, -62}, LowerBoard{0, 251};
constexpr Point RowCorner{-330, -PanelHeight - 38}; // the row counts from the corner of the screen
constexpr Point CardPlace{0, -98};
constexpr Point LockPlace{0, -110}, MarkPlace{0, -30};
constexpr double SideMark = 286;
constexpr Point NamePlace{0, 41}, StatusPlace{0, 76}, ButtonPlace{225, 60};
constexpr Point OwnedPlace{0, 306};

constexpr Point BarBoard{0, 169}, FirstBar{-198, 124};
constexpr double BarColumn = 286, BarPitch = 34;
constexpr int BarsInColumn = 3;

constexpr Point HintPlace{0, 242};
constexpr double GainTop = 272, GainPitch = 32, GainColumn = 145;
constexpr int GainsInColumn = 3;
constexpr double LineWidth = 250, LineHeight = 30, NameSize = 24, TextSize = 22;
constexpr Colour StatusColour = 0xffe08a;

constexpr const char* attributes[] = {"hp", "ninja", "body", "magic", "intel", "energy"}; // in the order of the bars

// So short a piece of a bar could not be seen beside the other one.
constexpr double LeastOwned = 0.15, LeastReachable = 0.2;

bool is(const Value& look, const char* method)
{
    return look["method"].same(method);
}

// What a look adds to the hero, by attribute.
Value gainsOf(const CardObject& hero, const Value& look)
{
    if (is(look, "evo"))
        return hero.heroRow()["evoChange"][look["cost"]];
    return is(look, "gold") || is(look, "personal") ? DataModel::cardList[look["id"]]["evoChange"][0] : Value();
}

std::string statusOf(const Value& look, bool isOwned)
{
    if (is(look, "init"))
        return getText(FirstLook);
    if (isOwned)
        return getText(Owned);
    if (is(look, "evo"))
        return getText(ComesWithEvolution, Value::object({{"num", look["cost"]}}));
    if (is(look, "gold"))
        return look["cost"].text() + getText(Gems);
    return is(look, "personal") ? getText(Gift) : "";
}

std::string attributeName(std::string_view attribute)
{
    const std::string base = RareHandler::getBaseAtuName(attribute);
    return base.empty() ? RareHandler::getAtuName(attribute) : base;
}

void putText(BaseSprite& layer, Point place, const std::string& text, double size, Colour colour = White)
{
    layer.put(
        make<QuadText>(text, size, colour, LineWidth, LineHeight), place.x - LineWidth / 2, place.y - LineHeight / 2);
}

} // namespace

SkinCardPanel::SkinCardPanel(const std::string& ownedCard)
    : BasePanel(0, PanelHeight), _hero(DataModel::roleCardList[ownedCard].as<CardObject>()),
      _boughtLookBefore(_hero->role_curSkin), _lookBefore(_hero->curSkin()), _look(_lookBefore), _savedLook(_lookBefore)
{
}

void SkinCardPanel::build()
{
    BasePanel::build();
    addHeader({.title = "skinCard_title", .frame = ""});
    showWith({"skincard"}, [this] { show(); });
}

void SkinCardPanel::show()
{
    addChildAt(putImage("skinCard_backgroud_up", UpperBoard.x, UpperBoard.y), 0); // below the title
    putImage("skinCard_light", CardPlace.x, CardPlace.y);
    putImage("skinCard_mark", -SideMark, CardPlace.y);
    putImage("skinCard_mark", SideMark, CardPlace.y);

    Value looks = Value::list();
    int first = 0;
    _hero->heroRow()["skin"].each([&](std::string_view, const Value& look) {
        if (look["id"].same(_lookBefore))
            first = static_cast<int>(looks.size());
        Value entry = look.copy();
        entry.set("texture", "card_top_" + DataModel::cardList[look["id"]]["className"].text());
        looks.push(entry);
    });
    _detail = make<BaseSprite>(); // the row tells at once where it rests
    put(make<CoverFlowScroll>(looks, first, [this](const Value& look) { showSkinInfo(look); }), RowCorner.x,
        RowCorner.y);

    putImage("skinCard_nameBG", NamePlace.x, NamePlace.y);
    putImage("skinCard_backgroud", LowerBoard.x, LowerBoard.y);
    showBars();
    put(_detail);
    helpMask("skinHelp", HelpPlace.x, HelpPlace.y);
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [this] { hub().open("addNinjaPanel", _hero->id); });
}

SkinCardPanel::Bars SkinCardPanel::barsOf(const CardObject& hero, const std::string& attribute)
{
    int owned = 0, all = 0;
    hero.heroRow()["skin"].each([&](std::string_view, const Value& look) {
        if (!is(look, "evo") && !is(look, "gold"))
            return;
        const int gain = gainsOf(hero, look)[attribute].toInt();
        all += gain;
        owned += hero.haveSkin(look) ? gain : 0;
    });
    const double full = DataModel::setting(attribute + "_base_max").toNumber();
    if (full <= 0)
        return {0, 0};
    if (owned == all)
        return {owned / full, all / full};
    return {owned > 0 ? std::max(owned / full, LeastOwned) : 0, all > 0 ? std::max(all / full, LeastReachable) : 0};
}

void SkinCardPanel::showBars()
{
    putImage("skinCard_valueUp", BarBoard.x, BarBoard.y);
    int place = 0;
    for (const std::string attribute : attributes) {
        const auto [owned, reachable] = barsOf(*_hero, attribute);
        const double x = FirstBar.x + BarColumn * (place / BarsInColumn);
        const double y = FirstBar.y + BarPitch * (place % BarsInColumn);
        put(make<GameProgressBar>(place == 0 ? "skinCard_lineBottom_hp" : "skinCard_lineBottom_base"), x, y)
            ->change(reachable);
        put(make<GameProgressBar>("skinCard_line_" + attribute + "1"), x, y)->change(owned);
        ++place;
    }
}

void SkinCardPanel::showSkinInfo(const Value& look)
{
    const bool isChosen = !_shown.isNull();
    _shown = look;
    setSkinGrowValue();
    if (!isChosen)
        wear(_lookBefore); // the row only tells where it rests at first; it may lack what he wears
}

void SkinCardPanel::setSkinGrowValue()
{
    const bool isOwned = _hero->haveSkin(_shown);
    wear(isOwned ? _shown["id"].toInt() : _lookBefore);

    _detail->disposeChildren();
    putText(*_detail, NamePlace, DataModel::cardList[_shown["id"]]["name"].text(), NameSize);
    putText(*_detail, StatusPlace, statusOf(_shown, isOwned), TextSize, StatusColour);
    if (isOwned) {
        _detail->putImage("skinCard_getBG", OwnedPlace.x, OwnedPlace.y);
        return;
    }
    _detail->putImage("evo_lock", LockPlace.x, LockPlace.y)->setTouchable(false); // the row stays in reach
    _detail->putImage("skinCard_mark", MarkPlace.x, MarkPlace.y)->setTouchable(false);
    if (is(_shown, "evo"))
        _detail->PngBtn(
            ButtonPlace.x, ButtonPlace.y, "skinCard_but_grow", [this] { hub().open("addEvolutionPannel", _hero->id); });
    if (is(_shown, "gold"))
        _detail->PngBtn(ButtonPlace.x, ButtonPlace.y, "skinCard_but_buy", [this] { buy(); });
    showGains();
}

// Two columns of gains, and the look's skill below the left one.
void SkinCardPanel::showGains()
{
    _detail->putImage("skinCard_tip", HintPlace.x, HintPlace.y);
    int count = 0;
    const auto putLine = [this](int column, int line, const char* plate, const std::string& text) {
        const Point place{column == 0 ? -GainColumn : GainColumn, GainTop + GainPitch * line};
        _detail->putImage(plate, place.x, place.y);
        putText(*_detail, place, text, TextSize);
    };
    gainsOf(*_hero, _shown).each([&](std::string_view attribute, const Value& gain) {
        if (count == 2 * GainsInColumn)
            return;
        putLine(count / GainsInColumn, count % GainsInColumn, "skinCard_valueBottom",
            attributeName(attribute) + gain.text());
        ++count;
    });
    const Value skill = DataModel::skillList[DataModel::cardList[_shown["id"]]["initskill"]];
    putLine(0, std::min(count, GainsInColumn), "skinCard_skillBottom",
        skill.isNull() ? getText(NoSkill) : skill["name"].text());
}

// All screens show it from now on. The server hears of it when the player leaves, or the client goes to sleep.
void SkinCardPanel::wear(int look)
{
    _look = look;
    _hero->role_curSkin = recordOf(look);
}

int SkinCardPanel::recordOf(int look) const
{
    return look == _lookBefore ? _boughtLookBefore : look;
}

void SkinCardPanel::buy()
{
    const int cost = _shown["cost"].toInt();
    if (!covers(DataModel::userObject->gem(), cost)) {
        stage().addMsgBoxWarnPanel(getText(TooFewGems), Toast::Fading);
        return;
    }
    // The row may still roll on to another look while the box is open.
    const Action send = whileAlive(this, [this, look = _shown["id"]] {
        const auto controller = make<SkinCardController>();
        controller->callback = whileAlive(this, [this] { setSkinGrowValue(); });
        controller->buySPSkin(_hero->id, look);
    });
    stage().addMsgboxPanel(getText(BuyThis, Value::object({{"cost", cost}})), Box::YesNo, send);
}

void SkinCardPanel::save(bool isAsked)
{
    const bool isGone = DataModel::roleCardList[_hero->id].isNull(); // given away, and the reply got lost
    if (_look == _savedLook || isGone)
        return;
    const auto controller = make<SkinCardController>();
    controller->tellsPlayer = isAsked;
    controller->failed = [panel = Weak<SkinCardPanel>(this), id = _hero->id, refused = _look, saved = _savedLook,
                             record = recordOf(_savedLook)] {
        if (panel) {
            panel->_savedLook = saved; // he will leave with it, and may have more luck
            return;
        }
        const auto hero = DataModel::roleCardList[id].as<CardObject>();
        if (!hero || hero->role_curSkin != refused)
            return; // he has changed again since
        hero->role_curSkin = record;
        hub().dataChanged("roleCardList");
        hub().dataChanged("team"); // the main screen shows him
    };
    controller->useCurChooseSkin(_hero->id, _look);
    _savedLook = _look;
}

void SkinCardPanel::dataChanged(std::string_view what)
{
    if (what == "sleep")
        save(false);
}

void SkinCardPanel::hideNotify()
{
    save(true);
    BasePanel::hideNotify();
}
