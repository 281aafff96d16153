#include "lineup/TeamPanel.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Hub.h"
#include "core/TeamScore.h"
#include "core/Teams.h"
#include "core/TextTransformUtils.h"
#include "heroes/ExtractResultPanel.h"
#include "lineup/ReinforcementController.h"
#include "lineup/TeamController.h"

namespace {

// From the panel's origin, in design units.
constexpr std::array<Point, 6> places{{{-214, -128}, {-80, -128}, {54, -128}, {-214, 52}, {-80, 52}, {54, 52}}};
constexpr double StripY = 325;
constexpr double ButtonsY = 205;
constexpr double SwitchX = -235, BeastX = -85, SupportX = 85, SaveX = 85, ExitX = 250;

constexpr int GuidedPlace = 1;

enum Text { MembersMissing = 12103, InTeamAlready = 10011, IsSupport = 19201, MemberIsSupport = 19411 };
constexpr const char* InUse = "The card already in use";

Value currentSave()
{
    return teamSave(Teams::curTeam, Teams::countTeams[Teams::curTeam]);
}

std::set<int> heroesOf(const Value& team)
{
    std::set<int> heroes;
    team.each([&](std::string_view, const Value& card) { heroes.insert(card["card_id"].toInt()); });
    return heroes;
}

}

TeamPanel::TeamPanel() : TeamBoard(410, places, StripY) { }

void TeamPanel::build()
{
    endTeamLoan();
    TeamBoard::build();
    addHeader({.plate = ""});
    addBoard();
    addButtons();
    showTeam(Teams::countTeams[Teams::curTeam]);
    on(DisplayEvent::RemovedFromStage, [this] { sendTeam(*make<TeamController>()); });
}

void TeamPanel::addButtons()
{
    const auto leave = [] { hub().open("addMainPanel"); };
    PngBtn(SwitchX, ButtonsY, "Team_switch", [this] { switchTeam(); });
    PngBtn(ExitX, ButtonsY, "com_exit", leave);
    if (DataModel::isInReview()) {
        setPngBtn(SaveX, ButtonsY, "btn_teamSave_a", leave); // leaving saves
        return;
    }
    setPngBtn(BeastX, ButtonsY, "btn_changemonster_a", [] { hub().open("getBeastInfo"); });
    setPngBtn(
        SupportX, ButtonsY, "btn_reinforcement_a", [] { make<ReinforcementController>()->getAllReinforcement(); });
}

int TeamPanel::number() const
{
    return Teams::curTeam;
}

void TeamPanel::makeCurrent()
{
    endTeamLoan();
}

void TeamPanel::sendTeam(TeamController& saving) const
{
    saving.setTeam(currentSave());
}

double TeamPanel::formationBonus() const
{
    return DataModel::isInReview() ? 0 : zhenfaSource();
}

std::string TeamPanel::refusal(const Value& hero)
{
    if (isFusionCard(hero) && hero["group"].empty())
        return getText(MembersMissing);
    return isLimitedBeside(hero, heroesOf(team())) ? InUse : "";
}

std::string TeamPanel::refusalOnceThereIsRoom(const Value& hero)
{
    if (heroesOf(team()).contains(hero["card_id"].toInt()))
        return getText(InTeamAlready);
    for (const Value& support : DataModel::reinforcement.items()) {
        const Value card = support["card"];
        if (card.isNull())
            continue;
        if (card["card_id"].same(hero["card_id"]))
            return getText(IsSupport);
        if (contains(hero["group"], card["id"]))
            return getText(MemberIsSupport);
    }
    return "";
}

// A save also tells the server which team fights. So what has changed in the old team goes first, and the new
// one only when that request has ended: two at once could arrive in the wrong order.
void TeamPanel::switchTeam()
{
    const bool isOldChanged = _isChanged;
    const Value old = currentSave();
    Teams::curTeam = Teams::curTeam % Teams::Count + 1;
    showTeam(Teams::countTeams[Teams::curTeam]);

    const auto saveNew = [] { make<TeamController>()->setTeam(currentSave()); };
    if (!isOldChanged) {
        saveNew();
        return;
    }
    const auto saving = make<TeamController>();
    saving->callback = [saveNew](const Value&) { saveNew(); };
    saving->failed = saveNew;
    saving->setTeam(old);
}

void TeamPanel::dataChanged(std::string_view what)
{
    TeamBoard::dataChanged(what);
    if (what == "guidePutOnHero")
        guidePutOnHero();
}

// The tutorial puts the hero whom the player has just drawn into the team. Who has left the game meanwhile gets
// the newest one.
void TeamPanel::guidePutOnHero()
{
    const std::vector<Value> heroes = DataModel::roleCardList.items();
    const auto drawn = std::ranges::find_if(
        heroes, [](const Value& hero) { return hero["card_id"].same(ExtractResultPanel::cardId); });
    if (drawn != heroes.end())
        putOn(*drawn, GuidedPlace);
    else if (ExtractResultPanel::cardId.empty() && heroes.size() > 1)
        putOn(heroes.back(), GuidedPlace);
}
