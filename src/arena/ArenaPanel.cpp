#include "arena/ArenaPanel.h"

#include "arena/ArenaController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "hub/Backdrop.h"
#include "lineup/CheckTeamPanel.h"
#include "toolkit/Countdown.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>

namespace {

enum Text { NoTriesLeft = 10055, SkipWait = 17093, NoReports = 18071 };

constexpr int TopPlaces = 10; // those who hold them fight among each other
constexpr int NearPlaces = 15, NearestRivals = 5;
constexpr int Medals = 3; // rows with a number of their own
constexpr unsigned MostCoinsInThousands = 10'000'000;

// From the panel's origin, in design units.
constexpr Point TitlePlace{-180, -393}, BoardPlace{0, -270};
constexpr Point ReportsPlace{20, -393}, ShopPlace{153, -393}, ExitPlace{278, -393};
constexpr Point SkipPlace{-245, -222};
constexpr double ListTop = -175, ListWidth = 1100, ListHeight = 560, RowPitch = 140;

// The fields of the board: their middles.
constexpr Point PlaceField{-96, -322}, FightsField{-96, -271}, WaitField{-96, -220};
constexpr Point PointsField{203, -322}, CoinsField{203, -271}, AwardField{207, -220};
constexpr double FieldWidth = 150, FieldHeight = 34, FieldSize = 24;

// From the middle of a row.
constexpr double NumberX = -285, NumberWidth = 90, PortraitX = -150, NameX = -85;
constexpr double NameTop = -40, LevelTop = 0, LineWidth = 220, LineHeight = 36;
constexpr Point HintIcon{150, -32}, HintText{172, -50};
constexpr Point FightPlace{205, 22};
constexpr double ReportX = -285, ReportWidth = 440, NoReportsWidth = 500;
constexpr Point WatchPlace{230, 0};

constexpr Colour OwnRow = 0xC0C0C0, PaleYellow = 0xFFF3B0, Gold = 0xF3CC0D;

bool isOwn(const Value& row)
{
    return row["id"].toUnsigned() == DataModel::userObject->id;
}

int ownRank()
{
    return ArenaController::roleData["rank"].toInt();
}

}

// --- The screen

// Each row says from which place on it counts, what that place earns, and how much less each one below it does.
// Nobody earns less than the first of the next row.
ArenaPanel::Award ArenaPanel::awardOf(int rank)
{
    enum Column { Start, Points, PointStep, Coins, CoinStep };
    const long place = rank + 1L;
    const std::vector<Value> rows = DataModel::parsedSetting("arena_awards").items();
    const auto next = std::ranges::find_if(rows, [&](const Value& row) { return row[Start].toInt() > place; });
    if (next == rows.end() || next == rows.begin())
        return {};
    const Value own = *(next - 1);
    const auto value = [&](Column column, Column step) {
        const double falling = own[column].toNumber() - (place - own[Start].toInt()) * own[step].toNumber();
        return wholePart(std::max(falling, (*next)[column].toNumber()));
    };
    return {value(Points, PointStep), value(Coins, CoinStep)};
}

void ArenaPanel::build()
{
    BasePanel::build();
    _ground = make<Backdrop>(
        *this, Backdrop::Style{.sets = {"arena_mainBG"}, .picture = "arena_mainBG", .hides = Backdrop::TopBar});
    _waitLeft = make<Countdown>(this);
    _awardLeft = make<Countdown>(this);
    showWith({"arena_mainBG"}, [this] { show(); });
}

void ArenaPanel::show()
{
    putImage("arena_top", BoardPlace.x, BoardPlace.y);
    putImage("title_d", TitlePlace.x, TitlePlace.y);
    _titleImage = putImage("title_arena", TitlePlace.x, TitlePlace.y);
    addLists();
    addFields();
    addButtons();
    _waitLeft->show = [this](int left) {
        _wait->setText(TimeFormat::getTimerString(left));
        _skipWait->setVisible(left > 0);
    };
    _awardLeft->show = [this](int left) { _nextAward->setText(TimeFormat::getTimerString(left)); };
    _awardLeft->ended = [] { make<ArenaController>()->getList(); };
    leaveReports();
    refresh();
    updateDog();
}

void ArenaPanel::addLists()
{
    const auto addList = [this](Ref<BaseChooser>& list, BaseChooser::Maker row) {
        list = make<BaseChooser>(std::move(row), 0, RowPitch);
        list->styleArray = {"black", "normal", "yellow", "green"};
        return put(make<ScrollContainer>(list, ListWidth, ListHeight), 0, ListTop);
    };
    _ladderWindow = addList(_ladder, [this](int slot, const Value& row) { return make<ArenaView>(slot, row, *this); });
    _reportWindow = addList(_reports, rowsOf<ArenaReportView>());

    _noReports = put(make<BaseSprite>(), 0, ListTop + RowPitch / 2);
    _noReports->putImage("worldwar_rank_bg");
    _noReports->put(make<QuadText>(getText(NoReports), 30, White, NoReportsWidth, LineHeight), -NoReportsWidth / 2,
        -LineHeight / 2);
}

void ArenaPanel::addFields()
{
    const auto addField = [this](Point middle, const std::string& text = "") {
        return put(make<QuadText>(text, FieldSize, White, FieldWidth, FieldHeight), middle.x - FieldWidth / 2,
            middle.y - FieldHeight / 2);
    };
    _place = addField(PlaceField);
    _points = addField(PointsField);
    _coins = addField(CoinsField);
    _fightsLeft = addField(FightsField);
    _wait = addField(WaitField, TimeFormat::getTimerString(0));
    _nextAward = addField(AwardField, TimeFormat::getTimerString(0));
}

void ArenaPanel::addButtons()
{
    _honour = PngBtn(ShopPlace.x, ShopPlace.y, "btn_honor_c", [] { hub().open("addHonorShopPanel"); });
    _claim = PngBtn(ShopPlace.x, ShopPlace.y, "btn_getAward_c", [] { make<ArenaController>()->getArenaAward(); });
    _skipWait = PngBtn(SkipPlace.x, SkipPlace.y, "btn_refresh_c", [this] {
        stage().addMsgboxPanel(getText(SkipWait), Box::YesNo, whileAlive(this, [this] {
            if (_waitLeft->left() > 0) // it may have ended meanwhile
                make<ArenaController>()->refreshCD();
        }));
    });
    _lookFights = PngBtn(ReportsPlace.x, ReportsPlace.y, "btn_lookfight", [this] {
        make<ArenaController>()->getReport(whileAlive(this, [this](const Value& reports) { updateReport(reports); }));
    });
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [this] {
        if (_reportWindow->visible())
            leaveReports();
        else
            hub().open("addMainPanel");
    });
}

void ArenaPanel::dataChanged(std::string_view what)
{
    if (what == "arena")
        refresh();
    else if (what == "arenaAward")
        updateDog();
}

void ArenaPanel::refresh()
{
    _ladder->setData(ArenaController::rankList);
    _place->setText("NO " + std::to_string(ownRank() + 1L));
    const Award award = awardOf(ownRank());
    _points->setText(std::to_string(award.points));
    _coins->setText(shortNumber(award.coins, MostCoinsInThousands));
    _fightsLeft->setText(
        std::to_string(ArenaController::BATTLE_COUNT() - ArenaController::roleData["battle_times"].toInt()));
    refreshTimerAll();
}

void ArenaPanel::refreshTimerAll()
{
    const double waitEnds = ArenaController::roleData["cd_time"].toNumber();
    _skipWait->setVisible(waitEnds > serverTime());
    _waitLeft->startOrEnd(waitEnds);
    _awardLeft->startOrEnd(ArenaController::roleData["awards_time"].toNumber());
}

void ArenaPanel::updateDog()
{
    _claim->setVisible(ArenaController::isCanGet);
    _honour->setVisible(!ArenaController::isCanGet);
}

void ArenaPanel::showTeam(const Value& row)
{
    make<CheckTeamPanel>(row)->showOver(*this);
}

// --- Reports

void ArenaPanel::updateReport(const Value& reports)
{
    _reports->flush();
    _reports->setData(reports);
    _ladderWindow->setVisible(false);
    _reportWindow->setVisible(true);
    _lookFights->setVisible(false);
    _noReports->setVisible(reports.empty());
    _titleImage->setTexture(GameAssetManager::getTexture("title_fightReport"));
}

void ArenaPanel::leaveReports()
{
    _ladderWindow->setVisible(true);
    _reportWindow->setVisible(false);
    _lookFights->setVisible(true);
    _noReports->setVisible(false);
    _titleImage->setTexture(GameAssetManager::getTexture("title_arena"));
}

void ArenaReportView::build()
{
    BaseView::build();
    putImage("worldwar_rank_bg");
    addListText(ReportWidth, LineHeight, ReportX, -LineHeight / 2, config["info"].text(), 24,
        config["result"].isSet() ? Gold : White, "normal", "left");
    PngBtn(WatchPlace.x, WatchPlace.y, "btn_look_b",
        [time = config["time"]] { make<ArenaController>()->getReportFight(time); });
}

// --- The ladder

bool ArenaView::canChallenge(int ownRank, int rank)
{
    if (ownRank < TopPlaces)
        return rank != ownRank;
    if (ownRank <= NearPlaces)
        return rank < ownRank && ownRank - rank <= NearestRivals;
    return rank < ownRank && rank >= TopPlaces;
}

void ArenaView::build()
{
    BaseView::build();
    const int rank = config["rank"].toInt();
    const bool isBetter = rank < ownRank();
    const auto ground = putImage(rank < Medals ? "arena_top" + std::to_string(rank + 1) : "arean_bg");
    if (isOwn(config))
        ground->setTint(OwnRow);
    if (rank >= Medals)
        addShadowedText(NumberWidth, 60, NumberX, -30, std::to_string(rank + 1L), 44, PaleYellow, "center");
    addShadowedText(LineWidth, LineHeight, NameX, NameTop, config["name"].text(), 28);
    addShadowedText(LineWidth, LineHeight, NameX, LevelTop, "LV:" + config["level"].text(), 24);
    if (isBetter) {
        putImage("com_point", HintIcon.x, HintIcon.y);
        addShadowedText(80, LineHeight, HintText.x, HintText.y, "+30", 24);
    }
    onTap(*put(heroFrame(config["displayCard"], HeroFrame::Large, OnTap::Nothing), PortraitX),
        [this] { _screen.showTeam(config); });
    if (!isOwn(config) && canChallenge(ownRank(), rank))
        PngBtn(FightPlace.x, FightPlace.y, isBetter && config["isfoe"].isSet() ? "btn_fightback_c" : "btn_challenge_c",
            [this] { fight(); });
}

void ArenaView::fight()
{
    if (ArenaController::BATTLE_COUNT() > ArenaController::roleData["battle_times"].toInt())
        make<ArenaController>()->fight(config);
    else
        stage().addMsgboxPanel(getText(NoTriesLeft), Box::Ok);
}
