#include "arena/MinePanel.h"

#include "arena/MineController.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "toolkit/FightLog.h"
#include "toolkit/GameButton.h"

#include <numbers>

namespace {

constexpr int ReallyLeave = 10103; // text

// From the panel's origin, in design units. Buttons stand in the corners around the wheel.
constexpr Point LeavePlace{-245, -285}, LogPlace{250, -285}, ShopPlace{250, 280};
constexpr Point HelpPlace{-265, 280}, HelpPage{-320, -10};
constexpr Point LeaguesPlace{20, -456}, RankingPlace{150, -456};

constexpr double TurnTime = 20; // seconds
constexpr double Spoke = 190; // from the middle of the wheel to its outer carts

struct Cart {
    int grade;
    const char* picture;
    double x, y; // from the middle of the wheel
};
constexpr Cart Carts[] = {
    {MineMode::Copper, "copper_btn", 0, -Spoke},
    {MineMode::Silver, "silver_btn", -Spoke, 0},
    {MineMode::Gold, "gold_btn", Spoke, 0},
    {MineMode::Diamond, "diamond_btn", 0, 0},
};

void turnForever(DisplayObject& ring, int direction)
{
    scheduler().tween(&ring, TurnTime).rotateTo(direction * 2 * std::numbers::pi).repeat(0);
}

}

void MinePanel::show()
{
    MineScreen::show();
    addWheel();
    addExit(mode.exit);
    PngBtn(LeavePlace.x, LeavePlace.y, "Leave_btn", [this] {
        stage().addMsgboxPanel(
            getText(ReallyLeave), Box::YesNo, [&mode = mode] { make<BaseMineController>(mode)->LeaveMine(); });
    });
    PngBtn(LogPlace.x, LogPlace.y, "fight_log", [this] {
        make<BaseMineController>(mode)->mineFightLog(
            whileAlive(this, [this](const Value& report) { FightLog::open(*this, report, "mine_fightLog_bg"); }));
    });
    PngBtn(ShopPlace.x, ShopPlace.y, "mine_shopping", [this] { make<BaseMineController>(mode)->getmineshop(); });
    helpMask("mine", HelpPlace.x, HelpPlace.y, HelpPage.x, HelpPage.y);
}

void MinePanel::addWheel()
{
    turnForever(*putImage("wai_circle", Middle.x, Middle.y), -1);
    turnForever(*putImage("nei_circle", Middle.x, Middle.y), 1);
    for (const Cart& cart : Carts)
        PngBtn(Middle.x + cart.x, Middle.y + cart.y, cart.picture,
            [this, &cart] { make<BaseMineController>(mode)->getMineTypeData(cart.grade); });
}

void AcrossMinePanel::show()
{
    MinePanel::show();
    PngBtn(
        LeaguesPlace.x, LeaguesPlace.y, "bracketsExplain_btn", [] { make<AcrossMineController>()->getBracketsInfo(); });
    PngBtn(RankingPlace.x, RankingPlace.y, "rank_btn", [] { make<AcrossMineController>()->getCurWeekRankInfo(); });
}
