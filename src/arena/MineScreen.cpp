#include "arena/MineScreen.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "hub/Backdrop.h"
#include "toolkit/Countdown.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

// From the panel's origin, in design units. The board with the labels is part of the ground.
constexpr double TitleX = -180, ExitX = 278;
constexpr double FieldHeight = 32, FieldSize = 22;
constexpr double UpperFields = -393, LowerFields = -353;

constexpr Colour Orange = 0xFCA545;

}

void MineScreen::build()
{
    BasePanel::build();
    _wait = make<Countdown>(this);
    _ground
        = make<Backdrop>(*this, Backdrop::Style{.sets = {"mine_BG"}, .picture = "mine_BG", .hides = Backdrop::TopBar});
    showWith({"mine", "mine_BG"}, [this] { show(); });
}

void MineScreen::show()
{
    putImage("title_d", TitleX, TitleHeight);
    putImage("title_mine", TitleX, TitleHeight);
    const auto add = [this](double middle, double width, double height, Colour colour = White) {
        return put(
            make<QuadText>("", FieldSize, colour, width, FieldHeight), middle - width / 2, height - FieldHeight / 2);
    };
    _fightsLeft = add(-164, 50, UpperFields, Orange);
    _waitText = add(5, 120, UpperFields);
    _levels = add(220, 130, UpperFields);
    _gems = add(-142, 200, LowerFields);
    _silver = add(165, 240, LowerFields);
    _wait->show = [this](int left) { showWait(left); };
    updateText();
}

void MineScreen::addExit(const char* entryPoint)
{
    PngBtn(ExitX, TitleHeight, "com_exit", [entryPoint] { hub().open(entryPoint); });
}

void MineScreen::dataChanged(std::string_view what)
{
    if (what == "mine")
        updateText();
    else if (what == "day")
        hub().open(mode.enter); // he may fight again
}

void MineScreen::updateText()
{
    const GameUserObject& player = *DataModel::gameUserObject;
    _fightsLeft->setText(std::to_string(player.*mode.fightsLeft));
    _levels->setText(player.*mode.levels);
    _gems->setText(std::to_string(DataModel::userObject->gem()));
    _silver->setText(Value(DataModel::userObject->gold()).text());
    _wait->startOrEnd(player.*mode.waitEnds);
    showWait(_wait->left());
}

void MineScreen::showWait(int left)
{
    _waitText->setText(TimeFormat::getTimerString(left));
}
