#include "lineup/PvpFormPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "hub/GameMain.h"
#include "lineup/CheckTeamPanel.h"
#include "lineup/PvpForm.h"
#include "lineup/PvpFormController.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Countdown.h"
#include "toolkit/FightLog.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameCard.h"
#include "toolkit/QuadText.h"

#include <utility>

namespace {

enum Text { NoTriesLeft = 10055, SkipWait = 20007, FightWon, FightLost, MatchWon, MatchLost };

constexpr int Winners = 3; // stand on steps
constexpr int TopRanks = 5; // above them the player sees only the best ones
constexpr std::size_t MostOpponents = 5;

// From the panel's origin, in design units.
constexpr double GroundY = 55, BoardY = -75;
constexpr double FigureY = 102, RankX = -186, FightsX = 35, WaitX = 215;
constexpr double FigureWidth = 130, FigureHeight = 36;
constexpr Point PointsIcon{-282, -348}, PointsText{-255, -366};
constexpr double PointsWidth = 180;
constexpr double OpponentsY = 240, OpponentPitch = 120;
constexpr double UpperButtons = 375, LowerButtons = 448, ButtonPitch = 150;
constexpr Point HelpPlace{170, -348}, ReturnPlace{255, -348}, NoWaitPlace{225, 448};

struct Step {
    Point card, name;
};
constexpr Step Steps[Winners] = {{{-3, -157}, {-3, -252}}, {{-192, -123}, {-192, -218}}, {{185, -100}, {185, -195}}};
constexpr double WinnerScale = 0.57, WinnerNameWidth = 180, WinnerNameSize = 24;

// From the middle of a rival's row.
constexpr double FrameY = -30, NumberTop = 14, ChallengeY = 64;

constexpr double Darkness = 0.8;

} // namespace

bool PvpFormPanel::isPlayer(const Value& row)
{
    const std::string server = row["server"].text();
    return row["role_id"].toUnsigned() == DataModel::userObject->id && !server.empty()
        && Value(server.substr(1)).toInt() == DataModel::userObject->serverNumber();
}

std::vector<Value> PvpFormPanel::opponents()
{
    std::vector<Value> rows = PvpForm::rankListForm.items();
    if (PvpForm::roleLineup["rank"].toInt() >= TopRanks) {
        rows.erase(rows.begin(), rows.begin() + std::min<std::ptrdiff_t>(Winners, std::ssize(rows)));
        return rows;
    }
    std::erase_if(rows, isPlayer);
    if (rows.size() > MostOpponents)
        rows.pop_back();
    return rows;
}

void PvpFormPanel::build()
{
    BasePanel::build();
    _countdown = make<Countdown>(this);
    showWith({"pvpForm"}, [this] { show(); });
}

void PvpFormPanel::show()
{
    putImage("BG_pvpForm", 0, GroundY);
    putImage("BG_show", 0, BoardY);
    putImage("jifen", PointsIcon.x, PointsIcon.y);
    _points = put(make<QuadText>("", 30, White, PointsWidth, FigureHeight, "left"), PointsText.x, PointsText.y);
    _wait = put(make<QuadText>(TimeFormat::getTimerString(0), 22, White, FigureWidth, FigureHeight),
        WaitX - FigureWidth / 2, FigureY - FigureHeight / 2);
    _ranks = put(make<BaseSprite>());
    addButtons();
    _countdown->show = [this](int left) {
        _wait->setText(TimeFormat::getTimerString(left));
        _noWait->setVisible(left > 0);
    };
    refresh();
}

void PvpFormPanel::addButtons()
{
    PngBtn(ReturnPlace.x, ReturnPlace.y, "btn_return", [] { hub().open("addMainPanel"); });
    PngBtn(HelpPlace.x, HelpPlace.y, "mask_help",
        [] { GameMain::instance()->addNoticePanel(DataModel::setting("lineup_notice").text(), "lineup"); });
    _noWait = PngBtn(NoWaitPlace.x, NoWaitPlace.y, "btn_refreshCD", [this] { askForRefresh(); });
    PngBtn(-ButtonPitch, UpperButtons, "btn_form", [] { hub().open("addMyFormPanel"); });
    PngBtn(0, UpperButtons, "btn_myTeam", [] { hub().open("addMyTeamPanel"); });
    PngBtn(ButtonPitch, UpperButtons, "btn_refreshEnemy", [] { make<PvpFormController>()->refreshRanklist(); });
    PngBtn(-ButtonPitch / 2, LowerButtons, "btn_pvpshop", [] { hub().open("addPvpFormShopPanel"); });
    PngBtn(ButtonPitch / 2, LowerButtons, "btn_fightInfo", [this] {
        make<PvpFormController>()->getFightReport(
            whileAlive(this, [this](const Value& report) { FightLog::open(*this, report, "bg_fightInfo"); }));
    });
}

void PvpFormPanel::dataChanged(std::string_view what)
{
    if (what == "ranklist" || what == "lineup" || what == "day")
        refresh();
}

void PvpFormPanel::refresh()
{
    _ranks->disposeChildren();
    const Value own = PvpForm::roleLineup;
    const auto write = [this](double x, double y, long value) {
        _ranks->put(make<QuadText>(std::to_string(value), 30, White, FigureWidth, FigureHeight), x - FigureWidth / 2,
            y - FigureHeight / 2);
    };
    write(RankX, FigureY, own["rank"].toInt() + 1LL);
    write(FightsX, FigureY, PvpForm::FORM_BATTLE_COUNT() - own["battle_times"].toInt());
    _points->setText(own["lineup_point"].text());

    for (const Value& row : PvpForm::rankListForm.items())
        if (const int rank = row["rank"].toInt(); rank >= 0 && rank < Winners) {
            const auto card = GameCard::of(row["displayCard"]);
            card->setScale(WinnerScale);
            _ranks->put(card, Steps[rank].card.x, Steps[rank].card.y);
            _ranks->put(make<QuadText>(row["name"].text(), WinnerNameSize, White, WinnerNameWidth, FigureHeight),
                Steps[rank].name.x - WinnerNameWidth / 2, Steps[rank].name.y - FigureHeight / 2);
        }
    const std::vector<Value> rivals = opponents();
    const auto row = [this](int slot, const Value& rival) { return make<OtherView>(slot, rival, *this); };
    _ranks->put(make<BaseChooser>(row, OpponentPitch, 0), -OpponentPitch * (std::ssize(rivals) - 1) / 2.0, OpponentsY)
        ->setData(rivals);
    showWait();
}

void PvpFormPanel::showWait()
{
    const double until = PvpForm::roleLineup["cd_time"].toNumber();
    _noWait->setVisible(until > serverTime());
    _countdown->startOrEnd(until);
}

void PvpFormPanel::askForRefresh()
{
    const auto prices = DataModel::parsedSetting("lineup_refresh_gem").items();
    if (prices.empty())
        return;
    const std::size_t paid = PvpForm::roleLineup["cd_times"].toUnsigned();
    const Value price = prices[std::min(paid, prices.size() - 1)];
    stage().addMsgboxPanel(getText(SkipWait, Value::object({{"rank", price}})), Box::YesNo, whileAlive(this, [this] {
        if (_countdown->left() > 0) // it may have ended meanwhile
            make<PvpFormController>()->refreshCD();
    }));
}

// --- Fights

void PvpFormPanel::showTeam(const Value& row)
{
    make<CheckTeamFormPanel>(row)->showOver(*this, GroundY);
}

void PvpFormPanel::challenge(const Value& row)
{
    if (PvpForm::FORM_BATTLE_COUNT() > PvpForm::roleLineup["battle_times"].toInt())
        fight(row);
    else
        stage().addMsgboxPanel(getText(NoTriesLeft), Box::Ok);
}

// A match has several fights. Who can't go on with it, since the server refuses or is gone, gets a way back.
void PvpFormPanel::fight(const Value& rival)
{
    const auto controller = make<PvpFormController>();
    controller->failed = whileAlive(this, [this] {
        for (int i = childCount() - 1; i >= 0; --i)
            if (auto* result = dynamic_cast<PvpFightResultPanel*>(childAt(i)))
                result->showWayBack();
    });
    controller->battle(rival, whileAlive(this, [this](const Value& fight) { showFightResult(fight); }));
}

void PvpFormPanel::showFightResult(const Value& reply)
{
    for (int i = childCount() - 1; i >= 0; --i)
        if (auto* before = dynamic_cast<PvpFightResultPanel*>(childAt(i)))
            before->dispose();
    put(make<PvpFightResultPanel>(reply, [this] { fight({}); }), 0, GroundY);
}

void OtherView::build()
{
    BaseView::build();
    onTap(*put(heroFrame(config["displayCard"], HeroFrame::Large, OnTap::Nothing), 0, FrameY),
        [this] { _screen.showTeam(config); });
    addShadowedText(OpponentPitch, 28, -OpponentPitch / 2, NumberTop,
        "No:  " + std::to_string(config["rank"].toInt() + 1L), 20, White, "center");
    if (!PvpFormPanel::isPlayer(config))
        PngBtn(0, ChallengeY, "btn_challenge", [this] { _screen.challenge(config); });
}

void PvpFightResultPanel::build()
{
    BaseSprite::build();
    const auto dark = make<Quad>(design().screenWidth, design().screenHeight, Black);
    dark->setAlpha(Darkness);
    ::rePivot(*dark);
    addChild(dark);
    putImage("equip_status_bg");
    _text = put(make<QuadText>("", 40, White, 560, 60), -280, -60);
    tell(_fight["fight_result"].toInt() == 1 ? FightWon : FightLost);
    _button = PngBtn(0, 50, "btu_ok", [this] {
        if (_fight["is_continue"].isSet()) {
            _next();
            return;
        }
        tell(_fight["result_last"].toInt() == 1 ? MatchWon : MatchLost);
        _button->setVisible(false);
        showWayBack();
    });
}

void PvpFightResultPanel::tell(int text)
{
    _text->setText(getText(text));
}

void PvpFightResultPanel::showWayBack()
{
    if (!std::exchange(_hasWayBack, true))
        PngBtn(_button->visible() ? 200 : 0, 50, "btn_return", [this] {
            if (_button->visible()) // the match was cut short: the server may have counted the fight all the same
                make<PvpFormController>()->getListForm();
            dispose();
        });
}
