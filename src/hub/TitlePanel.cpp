#include "hub/TitlePanel.h"

#include "core/DataModel.h"
#include "core/GuestHero.h"
#include "core/ServerTime.h"
#include "core/TextTransformUtils.h"
#include "engine/Clock.h"
#include "engine/display/Image.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/GameText.h"
#include "toolkit/QuadText.h"

#include <utility>

namespace {

// In design units, from the middle of the bar.
constexpr Point NamePlace{-306, -54}, LevelPlace{-130, -54}, ExpBarPlace{-306, -30};
constexpr Point EnergyLabelPlace{-46, -54}, EnergyPlace{30, -54}, EnergyBarPlace{-50, -30};
constexpr Point ClockPlace{-312, 7};
constexpr Point GuestPlatePlace{-84, 22}, GuestPlace{-156, 7}, DaysPlace{-2, 7};
constexpr double FiguresLeft = 200, GemHeight = -54, GoldHeight = -23, VipHeight = 9;
constexpr double ReviewShift = 16; // gems and silver stand lower there

constexpr int EnergyLabel = 10022; // text
constexpr int TickTime = 100; // milliseconds, so that no second comes late

// A part of a whole that may be missing: then the bar is full.
double part(double value, double whole)
{
    return whole > 0 ? value / whole : 1;
}

} // namespace

void TitlePanel::build()
{
    BaseSprite::build();
    relocate(*this, _posX, _posY, true);
    _isReview = DataModel::isInReview();
    putImage(_isReview ? "app_main_title" : "main_title");
    _guestPlate = putImage("title_element", GuestPlatePlace.x, GuestPlatePlace.y);
    _guestPlate->setVisible(!_isReview); // nobody is promoted there

    _expBar = put(make<GameProgressBar>("exp_bar", "exp_bar_frame"), ExpBarPlace.x, ExpBarPlace.y);
    _energyBar = put(make<GameProgressBar>("token_bar", "token_bar_frame"), EnergyBarPlace.x, EnergyBarPlace.y);

    _name = put(make<GameText>(180, 26, "", White, true, 19, "none"), NamePlace.x, NamePlace.y);
    _name->setHAlign("left");
    _clock = put(make<GameText>(460, 30, "", White, true, 22, "none"), ClockPlace.x, ClockPlace.y);
    _level = addText(LevelPlace.x, LevelPlace.y, 64, "right");
    addText(EnergyLabelPlace.x, EnergyLabelPlace.y, 90, "left")->setText(getText(EnergyLabel) + ":");
    _energy = addText(EnergyPlace.x, EnergyPlace.y, 114, "right");
    const double shift = _isReview ? ReviewShift : 0;
    _gem = addText(FiguresLeft, GemHeight + shift, 112, "left");
    _gold = addText(FiguresLeft, GoldHeight + shift, 112, "left");
    if (!_isReview)
        _vip = addText(FiguresLeft, VipHeight, 112, "left");
    _guest = addText(GuestPlace.x, GuestPlace.y, 160, "center");
    _days = addText(DaysPlace.x, DaysPlace.y, 44, "center");

    refresh();
    if (_isReview)
        _gold->setText(Value(DataModel::userObject->gold()).text()); // whole, until it changes
    showGuest();
    startTimer(this, TickTime, [this] { tick(); });
}

Ref<QuadText> TitlePanel::addText(double x, double y, double width, const char* align, double size)
{
    return put(make<QuadText>("", size, White, width, 28, align), x, y);
}

void TitlePanel::refresh()
{
    const UserObject& player = *DataModel::userObject;
    const int mostEnergy = DataModel::setting("maxEnergy").toInt();
    _name->setText(player.name);
    _level->setText("Lv." + std::to_string(player.level));
    _expBar->change(part(player.exp, DataModel::levelList[player.level]["needExp"].toInt()));
    _energy->setText(std::to_string(player.mp) + "/" + std::to_string(mostEnergy));
    _energyBar->change(part(player.mp, mostEnergy));
    _gem->setText(std::to_string(player.gem()));
    _gold->setText(shortNumber(player.gold()));
    if (_vip)
        _vip->setText(std::to_string(player.vip()));
}

// Five seconds the clock, five seconds the guest.
void TitlePanel::tick()
{
    const int seconds = static_cast<int>(serverTimeOfDay());
    if (seconds == std::exchange(_seconds, seconds))
        return;
    const bool showsClock = _isReview || seconds % 10 < 5;
    _clock->setText(showsClock ? TimeFormat::getTimerString(seconds) : "");
    if (showsClock == _guestPlate->visible()) {
        _guestPlate->setVisible(!showsClock);
        showGuest();
    }
}

// The hero whom an item offers for some days.
void TitlePanel::showGuest()
{
    _guest->setText("");
    _days->setText("");
    if (!_guestPlate->visible())
        return;
    const Value hero = guestHero();
    if (hero.isNull())
        return;
    _guest->setText(hero["name"].text());
    _days->setText(std::to_string(guestDaysLeft()));
}
