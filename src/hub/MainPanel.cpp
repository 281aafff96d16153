#include "hub/MainPanel.h"

#include "core/BaseController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TeamScore.h"
#include "core/Teams.h"
#include "core/TextTransformUtils.h"
#include "core/records/GameUserObject.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "hub/EntryPoints.h"
#include "hub/MainNoticePanel.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameText.h"
#include "toolkit/MainCardScroll.h"
#include "toolkit/QuadText.h"
#include "toolkit/TouchArea.h"

namespace {

// The ways to the heroes, in two columns. Places are design units from the panel's origin.
struct MenuEntry {
    const char* caption;
    Point place;
    int row;
    const char* entryPoint;
    bool inReview;
    const char* gate = nullptr; // setting of the level from which on it opens
};
constexpr double LeftColumn = -150, RightColumn = 140;
constexpr MenuEntry menu[] = {
    {"btn_ninja_a", {LeftColumn, 30}, 1, "addNinjaPanel", true},
    {"btn_setteam_a", {RightColumn, 30}, 1, "addTeamPanel", true},
    {"btn_upgrade_a", {LeftColumn, 95}, 2, "addHeroLeveUpPanel", true},
    {"btn_evolution_a", {RightColumn, 95}, 2, "addEvolutionPannel", true},
    {"btn_achievement_a", {RightColumn, 165}, 3, "addAchievementPanel", false},
    {"btn_rouleau_a", {LeftColumn, 165}, 3, "addScrollListPanel", false},
    {"btn_resolve_a", {LeftColumn, 235}, 4, "ninjaNewSoul", false, "open_soul"},
    {"btn_family_a", {RightColumn, 235}, 4, "initFamily", false, "open_familyLevel"},
    {"btn_tupo_a", {LeftColumn, 300}, 5, "addTupoPanel", false},
    {"zhao_tonglinshou", {RightColumn, 300}, 5, "addZhaohuanshou", false},
};
constexpr double MenuHeight = 0.8; // of the buttons' own

constexpr Point MailPlace{175, -335}, SettingsPlace{265, -335}, FriendsPlace{105, -335};
constexpr Point MailBadge{20, -20};
constexpr Point SwitchPlace{-183, -330}, NumberPlace{-332, -350};
constexpr Point CountGround{-125, -284}, CountPlace{-38, -301}, ScorePlace{-198, -300};
constexpr Point CarouselPlace{0, -268};
constexpr Point MascotPlace{280, 280};

// Invisible places over the top bar, from the corner of the screen.
constexpr Rectangle EnergyZone{270, 8, 210, 40}, VipZone{480, 73, 160, 40}, GuestZone{20, 58, 450, 50};
constexpr double PanelHeight = 488, PanelMiddle = 320;

constexpr int NextEnergy = 10008, FullEnergy = 10009; // texts

constexpr double BadgeScale = 0.8, BadgePulse = 0.5;

double delayOf(int row)
{
    return std::min(row - 1, 2) * 0.01;
}

// Saves which team fights, and who stands in it.
class TeamSwitch : public BaseController {
public:
    void send() { call("card/embattle", {}, teamSave(Teams::curTeam, Teams::current())); }
};

} // namespace

void MainPanel::build()
{
    endTeamLoan();
    _isReview = DataModel::isInReview();
    BasePanel::build();
    putImage("fight_team_count", CountGround.x, CountGround.y);
    if (!_isReview)
        addMail();
    PngBtn(SettingsPlace.x, SettingsPlace.y, "btn_system", [] { hub().open("addSystemSettingPanel"); });
    if (!_isReview && DataModel::setting("openFriendBtn").isSet())
        PngBtn(FriendsPlace.x, FriendsPlace.y, "btn_friend", [] { hub().open("initFriends"); });
    setBtn(SwitchPlace.x, SwitchPlace.y, "All_eam_switch", [this] { switchTeam(); });
    _team = put(make<BaseSprite>());
    addMenu(); // over the cards
    if (!_isReview && makeMascot)
        _mascot = put(makeMascot(), MascotPlace.x, MascotPlace.y); // and its own buttons over them
    showTeam();
    addZones();
    showBadges();
}

void MainPanel::addMenu()
{
    for (const auto& [caption, place, row, entryPoint, inReview, gate] : menu) {
        if (_isReview && !inReview)
            continue;
        auto button = setPngBtn(place.x, place.y, caption, [entryPoint = entryPoint, gate = gate] {
            if (!gate || isOpen(gate, GateForm::Toast, true))
                hub().open(entryPoint);
        });
        button->setScaleY(MenuHeight);
        _menu.push_back(sliding(button, delayOf(row)));
    }
}

void MainPanel::addMail()
{
    PngBtn(MailPlace.x, MailPlace.y, "btn_mail", [] { hub().open("initMail"); });
    if (!DataModel::gameUserObject->isMail)
        return;
    auto badge = putImage("round_N", MailPlace.x + MailBadge.x, MailPlace.y + MailBadge.y);
    badge->setTouchable(false);
    scheduler().tween(badge.get(), BadgePulse).scaleTo(BadgeScale, BadgeScale).repeat(0, true);
}

void MainPanel::addZones()
{
    const auto addZone = [this](const Rectangle& area, Action tapped = {}) {
        return put(touchArea(area.width, area.height, std::move(tapped)), area.x - PanelMiddle, area.y - PanelHeight);
    };
    addZone(EnergyZone)->onTouch([](const Touch& touch) {
        const bool isFull = DataModel::userObject->mp >= DataModel::setting("maxEnergy").toInt();
        if (touch.began())
            stage().addMsgBoxWarnPanel(isFull
                    ? getText(FullEnergy)
                    : getText(NextEnergy, Value::object({{"time", GameUserObject::tokenNum()}})),
                Toast::Held);
        else if (!touch.moved())
            stage().removeMsgBoxWarnPanel(Toast::Held);
    });
    if (!_isReview)
        addZone(VipZone, [] { hub().open("addVIPInfoPanel"); });
    addZone(GuestZone)->onTouch([](const Touch& touch) {
        if (touch.began())
            hub().open("addTimeNinjaHelp");
    });
}

void MainPanel::showTeam()
{
    _team->disposeChildren(); // it keeps its place below the news
    const auto number = _team->put(
        make<GameText>(295, 45, std::to_string(Teams::curTeam), White, true, 32), NumberPlace.x, NumberPlace.y);
    number->setTouchable(false);
    const std::string count
        = std::to_string(Teams::current().size()) + "/" + std::to_string(DataModel::userObject->teamCount());
    _team->put(make<QuadText>(count, 28, White, 100, 30), CountPlace.x, CountPlace.y);
    const double score = getTeamFightScroce() + (_isReview ? 0 : zhenfaSource());
    _team->put(make<QuadText>(scoreText(score), 28, White, 130, 30, "left"), ScorePlace.x, ScorePlace.y);
    _team->put(make<MainCardScroll>(Teams::curTeam), CarouselPlace.x, CarouselPlace.y);
}

GamePngButton* MainPanel::button(const char* caption) const
{
    for (std::size_t i = 0, shown = 0; i < std::size(menu); ++i) {
        if (_isReview && !menu[i].inReview)
            continue;
        if (std::string_view(menu[i].caption) == caption)
            return static_cast<GamePngButton*>(_menu[shown].button.get());
        ++shown;
    }
    return nullptr;
}

void MainPanel::showBadges()
{
    const auto mark = [this](const char* caption, bool isNew) {
        GamePngButton* marked = button(caption);
        if (!marked)
            return;
        marked->roundVisbale(isNew);
        isNew ? marked->animation() : marked->clearAnimation();
    };
    mark("btn_setteam_a", static_cast<int>(Teams::current().size()) < DataModel::userObject->teamCount());
    mark("btn_achievement_a", DataModel::gameUserObject->can_task_record);
}

void MainPanel::switchTeam()
{
    Teams::curTeam = Teams::curTeam % Teams::Count + 1;
    markPlaces();
    showBadges();
    make<TeamSwitch>()->send();
    showTeam();
}

void MainPanel::dataChanged(std::string_view what)
{
    if (what == "displayNotice" && !_notice && !DataModel::noticePanel.empty())
        _notice = put(make<MainNoticePanel>());
    if (what == "removeNotice" && _notice)
        std::exchange(_notice, nullptr)->dispose();
    if (what == "team")
        showTeam();
    if (what == "team" || what == "can_task_record")
        showBadges();
}

void MainPanel::showNotify()
{
    slideMenu(_menu, Slide::In, [this] { send(DisplayEvent::Complete); });
}

void MainPanel::hideNotify()
{
    if (_mascot)
        std::exchange(_mascot, nullptr)->dispose();
    slideMenu(_menu, Slide::Out, [this] { BasePanel::hideNotify(); });
}
