#include "arena/AcrossBasePanel.h"

#include "arena/AcrossController.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "hub/Backdrop.h"
#include "lineup/CheckTeamPanel.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Countdown.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"

namespace {

enum Text { Nobody = 10127, Rules = 19123, LastChampion = 19130 };

constexpr int Finalists = 8, FinalistsInRow = 4;

// From the panel's origin, in design units.
constexpr Point TimePlace{-90, 75}, ExitPlace{260, 85}, ReportPlace{190, 420};
constexpr double DigitPitch = 25;
constexpr double DarkMiddle = 401, DarkPart = 0.735, Darkness = 0.5; // a part of the screen's height, between the bars
constexpr Rectangle RulesBox{-285, 165, 570, 480};
constexpr Point SignUpPlace{0, 680};
constexpr Rectangle LastChampionBox{-290, 390, 220, 60}; // beside the middle of the bracket
constexpr double FinalistWidth = 130, FinalistHeight = 330;
constexpr double ChampionNameTop = 485;

// From the middle of a finalist's cell: towards the outside of the bracket, which is up in the upper row.
constexpr double NameOut = 114, HeroOut = 48, GuessOut = -19;
constexpr double NameHeight = 44, NameSize = 20;

std::string nameWithServer(const Value& player)
{
    return "[" + player["role_server"].text() + "]" + player["name"].text();
}

bool isSamePlayer(const Value& one, const Value& other)
{
    return one["role_id"].same(other["role_id"]) && one["role_server"].same(other["role_server"]);
}

// Here a breakthrough does not colour the rim.
Ref<GameFrame> portraitOf(const Value& player)
{
    Value hero = player["displayCard"].copy();
    hero.remove("break_level");
    return heroFrame(hero, HeroFrame::Large, OnTap::Nothing);
}

class AcrossFinalsView : public BaseView {
public:
    AcrossFinalsView(int place, const Value& finalist, AcrossFinalsPanel& screen)
        : BaseView(place, finalist), _screen(screen)
    {
    }

protected:
    void build() override
    {
        BaseView::build();
        const int out = dataIndex < FinalistsInRow ? -1 : 1;
        onTap(*put(portraitOf(config), 0, out * HeroOut), [this] { _screen.showTeam(config); });
        PngBtn(0, out * GuessOut, "across_guess", [this] { make<AcrossController>()->acrossGuess(config); });
        addListText(FinalistWidth, NameHeight, -FinalistWidth / 2, out * NameOut - NameHeight / 2,
            nameWithServer(config), NameSize);
    }

private:
    AcrossFinalsPanel& _screen;
};

}

// --- Both phases

void AcrossBasePanel::build()
{
    BasePanel::build();
    _countdown = make<Countdown>(this);
    _countdown->show = [this](int left) { showTime(left); };
    _countdown->start(serverTime() + _remainingTime);
    _ground = make<Backdrop>(
        *this, Backdrop::Style{.sets = {"across", "family_bg"}, .picture = "family_bg", .shown = [this] { show(); }});
}

void AcrossBasePanel::show()
{
    const auto dark = make<Quad>(design().correctWidth, DarkPart * design().correctHeight, Black);
    dark->setAlpha(Darkness);
    ::rePivot(*dark);
    put(dark, 0, DarkMiddle);
    putImage("frame_a", 0, FrameHeight);
    putImage("title_f", TimePlace.x, TimePlace.y);
    _time = put(make<BaseSprite>(), TimePlace.x, TimePlace.y);
    showTime(_countdown->left());

    const Value last = AcrossController::champions["lastChampion"];
    put(make<QuadText>(getText(LastChampion) + (last.empty() ? getText(Nobody) : nameWithServer(last)), 26, White,
            _championBox.width, _championBox.height),
        _championBox.x, _championBox.y);
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addActivePanel"); });
}

void AcrossBasePanel::showTime(int left)
{
    if (!_time)
        return;
    _time->disposeChildren();
    const std::string time = TimeFormat::getTimerString(left);
    double x = -DigitPitch * (std::ssize(time) - 1) / 2;
    for (const char sign : time) {
        _time->putImage(sign == ':' ? std::string("across_colon") : std::string("beastTop_") + sign, x);
        x += DigitPitch;
    }
}

// --- The first phase

void AcrossRegistratePanel::show()
{
    AcrossBasePanel::show();
    put(make<QuadText>(getText(Rules), 30, White, RulesBox.width, RulesBox.height, "left", "top"), RulesBox.x,
        RulesBox.y);
    _signUp = PngBtn(SignUpPlace.x, SignUpPlace.y, "across_registration", [this] { registrate(); });
    registrateState(AcrossController::registered);
}

void AcrossRegistratePanel::registrate()
{
    const auto request = make<AcrossController>();
    request->callback = whileAlive(this, [this](const Value& reply) {
        if (reply["registeredInfo"].isSet())
            registrateState(true);
    });
    request->registrate();
}

void AcrossRegistratePanel::registrateState(bool isSignedUp)
{
    _signUp->setUpState(isSignedUp ? "across_registrated" : "across_registration");
    _signUp->setTouchable(!isSignedUp);
}

// --- The second phase

void AcrossFinalsPanel::build()
{
    _championBox = LastChampionBox;
    AcrossBasePanel::build();
}

void AcrossFinalsPanel::show()
{
    AcrossBasePanel::show();
    putImage("across_line4", 0, FrameHeight);
    PngBtn(ReportPlace.x, ReportPlace.y, "across_report", [] { make<AcrossController>()->getReport(); });
    if (const Value champion = AcrossController::champions["newChampion"]; champion.empty())
        putImage("across_mark", 0, FrameHeight);
    else
        addChampion(champion);
    addFinalists();
}

void AcrossFinalsPanel::addChampion(const Value& champion)
{
    addPath(champion);
    put(portraitOf(champion), 0, FrameHeight);
    constexpr bool liesOverBracket = true;
    put(make<QuadText>(nameWithServer(champion), NameSize, White, 240, 28, "center", "center", liesOverBracket), -120,
        ChampionNameTop);
}

std::array<AcrossFinalsPanel::Line, 3> AcrossFinalsPanel::pathFrom(int place)
{
    const bool isLower = place >= FinalistsInRow, isSecond = place % 2 == 1, isRight = place / 2 % 2 == 1;
    const auto side = [](bool isPositive) { return isPositive ? 1 : -1; };
    return {{{"across_line1", 128.0 * side(isRight) + 32 * side(isSecond), FrameHeight + 107 * side(isLower), isLower,
                 isSecond},
        {"across_line2", 65.0 * side(isRight), FrameHeight + 76 * side(isLower), isLower, isRight},
        {"across_line3", 0, FrameHeight + 46 * side(isLower), false, false}}};
}

void AcrossFinalsPanel::addPath(const Value& champion)
{
    for (int place = 0; place < Finalists; ++place)
        if (isSamePlayer(AcrossController::players[place], champion))
            for (const Line& line : pathFrom(place)) {
                const auto picture = putImage(line.picture, line.x, line.y);
                picture->setScaleX(line.isMirrored ? -1 : 1);
                picture->setScaleY(line.isUpsideDown ? -1 : 1);
            }
}

// Nobody may stand on a place: its cell stays free.
void AcrossFinalsPanel::addFinalists()
{
    std::vector<Value> cells;
    for (int place = 0; place < Finalists; ++place)
        cells.push_back(AcrossController::players[place]);
    const auto cell
        = [this](int place, const Value& finalist) { return make<AcrossFinalsView>(place, finalist, *this); };
    put(make<CustomizeChooser>(cell, FinalistWidth, FinalistHeight, FinalistsInRow), 0, FrameHeight - FinalistHeight)
        ->setData(std::move(cells));
}

void AcrossFinalsPanel::showTeam(const Value& finalist)
{
    make<CheckTeamPanel>(finalist)->showOver(*this, FrameHeight);
}
