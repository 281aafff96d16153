#include "lineup/MyTeamPanel.h"

#include "core/DataModel.h"
#include "core/Formations.h"
#include "core/FusionCard.h"
#include "core/Hub.h"
#include "core/TeamScore.h"
#include "core/Teams.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "lineup/HeroLine.h"
#include "lineup/PvpForm.h"
#include "lineup/TeamController.h"
#include "toolkit/GameButton.h"

namespace {

// From the panel's origin, in design units.
constexpr std::array<Point, 6> places{{{-215, 65}, {-78, 65}, {60, 65}, {-215, 255}, {-78, 255}, {60, 255}}};
constexpr double StripY = 435;
constexpr Point TitlePlace{0, -385}, ReturnPlace{255, -385};
constexpr double RowsTop = -350, RowHeight = 100;

// From the middle of a row.
constexpr double LabelX = -256, FirstHeroX = -160;

constexpr const char* WithoutMembers = "This card has no sub card!";
constexpr const char* InUse = "The card already in use";
constexpr int IsSupport = 19201; // text

Value rankedTeams()
{
    return PvpForm::lineuplist["detail_cards"];
}

// The server tells of the heroes as they were; the player's own cards say how they are now.
Value ownedTeam(int number)
{
    Value team = Value::object();
    for (const auto& [place, card] : rankedTeams()[number].entries())
        if (const Value owned = DataModel::roleCardList[card["id"]]; !owned.isNull())
            team.set(place, owned);
    return team;
}

std::set<int> heroesOfAllTeams()
{
    std::set<int> heroes;
    for (const Value& team : rankedTeams().items())
        for (const Value& card : team.items())
            heroes.insert(card["card_id"].toInt());
    return heroes;
}

}

MyTeamPanel::MyTeamPanel() : TeamBoard(425, places, StripY) { }

void MyTeamPanel::build()
{
    TeamBoard::build();
    _ground = make<Backdrop>(*this,
        Backdrop::Style{
            .sets = {"pvpForm"}, .picture = "BG_pvpForm", .hides = Backdrop::BothBars, .shown = [this] { show(); }});
    on(DisplayEvent::RemovedFromStage, [this] { save(); });
}

void MyTeamPanel::disposing()
{
    endTeamLoan();
    TeamBoard::disposing();
}

void MyTeamPanel::show()
{
    putImage("myTeam", TitlePlace.x, TitlePlace.y);
    PngBtn(ReturnPlace.x, ReturnPlace.y, "btn_return", [] { hub().open("addPvpFormPanel"); });
    _rows = put(make<BaseChooser>(rowsOf<TeamView>(), 0, RowHeight), 0, RowsTop);
    _light = putImage("teamLight");
    _light->setTouchable(false);
    addBoard();
    showRows();
    showShownTeam();
    addLight();
}

void MyTeamPanel::showRows()
{
    std::vector<Value> rows;
    for (int number = 1; number <= Teams::Count; ++number)
        rows.push_back(Value::object({{"number", number}, {"team", ownedTeam(number)}}));
    _rows->setData(rows);
}

void MyTeamPanel::showShownTeam()
{
    showTeam(ownedTeam(curFormTeam));
    keepShownTeam();
}

// What the player changes on the board then changes the ranked state as well.
void MyTeamPanel::keepShownTeam()
{
    if (!canChange())
        return;
    Value teams = rankedTeams();
    teams.set(curFormTeam, team());
    PvpForm::lineuplist.set("detail_cards", teams);
}

void MyTeamPanel::addLight()
{
    _light->setVisible(true);
    _light->setY((RowsTop + (curFormTeam - 0.5) * RowHeight) * design().scale);
}

void MyTeamPanel::chooseTeam(int number)
{
    _light->setVisible(false); // until the save has ended
    save();
    curFormTeam = number;
    showShownTeam();
    if (!canChange())
        addLight();
}

// Until the server has told of the three teams, nothing is known that could be saved.
bool MyTeamPanel::canChange() const
{
    return !rankedTeams().isNull();
}

void MyTeamPanel::save()
{
    if (!_rows || !canChange())
        return; // left before its pictures had come, or nothing to save
    const auto saving = make<TeamController>();
    const auto light = whileAlive(this, [this] { addLight(); });
    saving->callback = light;
    saving->failed = light;
    sendTeam(*saving);
}

void MyTeamPanel::sendTeam(TeamController& saving) const
{
    saving.setFormTeam(teamSave(curFormTeam, team()));
}

void MyTeamPanel::dataChanged(std::string_view what)
{
    TeamBoard::dataChanged(what);
    if (what != "lineuplist")
        return;
    keepShownTeam();
    showRows();
    showFacts();
}

void MyTeamPanel::makeCurrent()
{
    lendTeam(team());
}

double MyTeamPanel::formationBonus() const
{
    return rankedFormationBonus();
}

std::string MyTeamPanel::refusal(const Value& hero)
{
    return isFusionCard(hero) && hero["group"].empty() ? WithoutMembers : "";
}

std::string MyTeamPanel::refusalOnceThereIsRoom(const Value& hero)
{
    const std::set<int> heroes = heroesOfAllTeams();
    if (heroes.contains(hero["card_id"].toInt()) || isLimitedBeside(hero, heroes))
        return InUse;
    for (const Value& support : DataModel::reinforcement.items())
        if (support["card"]["card_id"].same(hero["card_id"]))
            return getText(IsSupport);
    return "";
}

void TeamView::build()
{
    BaseView::build();
    putImage("teamAfter");
    putImage("team" + config["number"].text(), LabelX, 0);
    putHeroLine(*this, config["team"], FirstHeroX, "square");
    onTap(*this, [this] {
        if (auto* panel = enclosing<MyTeamPanel>(*this))
            panel->chooseTeam(config["number"].toInt());
    });
}
