#include "growth/PersonSigilPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "core/records/SigilObject.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "growth/SigilCell.h"
#include "growth/SigilController.h"
#include "toolkit/GameButton.h"
#include "toolkit/InfoSheet.h"
#include "toolkit/TouchArea.h"

namespace {

enum Text { SigilGone = 13014, HighestReached = 13015, OpensAtLevel = 13021 };

constexpr int HighestLevel = 10;

// From the panel's origin, in design units.
constexpr double CardShift = 135; // to the middle, between the two columns of places
constexpr double PlaceX = 255, FirstPlace = -150, PlacePitch = 98, PlaceScale = 0.88;
constexpr double SheetHeight = 78; // the middle between the bars

// From the middle of the sheet.
constexpr Point SignPlace{-140, -70};
constexpr double SignScale = 0.8, ButtonScale = 0.8;
constexpr double SheetTextX = 10, SheetTextTop = -135, SheetTextWidth = 230, SheetLine = 48;
constexpr double ChangeX = -165, LevelUpX = 0, TakeOffX = 165, SheetButtons = 120;

void tell(int text)
{
    stage().addMsgBoxWarnPanel(getText(text), Toast::Fading);
}

// A place on the board.
class ShowHeroSigilView : public BaseSprite {
public:
    ShowHeroSigilView(Value sigil, int openLevel, bool isOpen, Action tapped)
        : _sigil(std::move(sigil)), _openLevel(openLevel), _isOpen(isOpen), _tapped(std::move(tapped))
    {
    }

protected:
    void build() override
    {
        BaseSprite::build();
        putSigil(*this, _sigil);
        if (!_isOpen)
            putImage("sigil_lock");
        onTap(*this, [this] {
            if (_isOpen)
                _tapped();
            else
                stage().addMsgBoxWarnPanel(getText(OpensAtLevel, Value::object({{"lv", _openLevel}})), Toast::Fading);
        });
    }

private:
    const Value _sigil;
    const int _openLevel;
    const bool _isOpen;
    const Action _tapped;
};

void chooseFor(int place)
{
    hub().open("addChangeSigilPanel", Value::object({{"hero", ScrollPanel::curHeroId}, {"place", place}}));
}

} // namespace

void PersonSigilPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "sigil_person_title", .plate = "title_c", .leadsTo = "addSeekSigilPanel"});
    initHeroBlock();
    _places = put(make<BaseSprite>());
    addAllHeroes([this] { refresh(); });
    relocate(*_heroLayer, CardShift);
}

void PersonSigilPanel::dataChanged(std::string_view what)
{
    if (what == "roleSigilList")
        showSigils();
}

void PersonSigilPanel::refresh()
{
    setHeroCard(ScrollPanel::curHeroId);
    showSigils();
}

void PersonSigilPanel::showSigils()
{
    _places->disposeChildren();
    const auto hero = ScrollPanel::curHero();
    if (!hero)
        return;
    showValues(hero);
    const Value levels = DataModel::parsedSetting("sigil_openLv");
    for (int place = 0; place < static_cast<int>(hero->sigilInfo.size()); ++place) {
        const int openLevel = levels[place].toInt();
        const auto shown = make<ShowHeroSigilView>(DataModel::roleSigilList[hero->sigilInfo[place]], openLevel,
            hero->level >= openLevel, [this, place] { sigilViewClick(place); });
        shown->setScale(PlaceScale);
        _places->put(shown, place % 2 == 0 ? -PlaceX : PlaceX, FirstPlace + place / 2 * PlacePitch);
    }
}

void PersonSigilPanel::sigilViewClick(int place)
{
    if (const auto sigil = DataModel::roleSigilList[ScrollPanel::curHero()->sigilInfo[place]].as<SigilObject>())
        showSigil(*sigil, place);
    else
        chooseFor(place);
}

void PersonSigilPanel::showSigil(const SigilObject& sigil, int place)
{
    const Value row = sigil.itemConfig();
    const auto sheet = put(make<InfoSheet>(), 0, SheetHeight);
    const auto sign = sheet->put(make<BaseSprite>(), SignPlace.x, SignPlace.y);
    sign->putImage("sigil_frame");
    sign->putImage(row["className"].text());
    sign->setScale(SignScale);

    const auto line = [&](int number, const std::string& text, Colour colour) {
        sheet->putText(SheetTextX, SheetTextTop + number * SheetLine, text, colour, SheetTextWidth);
    };
    line(0, row["sigilname"].text(), SigilObject::getColorByQuality(sigil.quality()));
    line(1, "Lv: " + std::to_string(sigil.level), InfoSheet::GainColour);
    line(2,
        SigilObject::getPropNameByStr(row["type"].text()) + "  +"
            + std::to_string(wholePart(sigil.getAddValueByLv(sigil.level))),
        InfoSheet::GainColour);

    const int id = sigil.id;
    sheet->PngBtn(ChangeX, SheetButtons, "sigil_change_but", [place] { chooseFor(place); })->setScale(ButtonScale);
    sheet->setPngBtn(LevelUpX, SheetButtons, "btn_upgrade_a", [this, id] { levelUp(id); })->setScale(ButtonScale);
    sheet->setPngBtn(TakeOffX, SheetButtons, "sigil_remove_a", [this, id] { takeOff(id); })->setScale(ButtonScale);
    sheet->closeAtAnyTouch();
}

void PersonSigilPanel::levelUp(int sigil)
{
    const Value record = DataModel::roleSigilList[sigil];
    if (record.isNull())
        tell(SigilGone);
    else if (record["level"].toInt() >= HighestLevel)
        tell(HighestReached);
    else
        hub().open("addLvUpSigilPanel", sigil);
}

void PersonSigilPanel::takeOff(int sigil)
{
    if (DataModel::roleSigilList[sigil].isNull())
        tell(SigilGone);
    else
        make<SigilController>()->removeCardSigil(sigil);
}
