#include "lineup/CheckTeamPanel.h"

#include "core/CardForms.h"
#include "core/DataModel.h"
#include "engine/display/Image.h"
#include "lineup/BondList.h"
#include "lineup/HeroLine.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameCard.h"
#include "toolkit/QuadText.h"

namespace {

// From the overlay's origin, in design units.
constexpr Point Places[] = {{-221, -105}, {-87, -105}, {47, -105}, {-221, 75}, {-87, 75}, {47, 75}};
constexpr double CardScale = 0.63, PlateDrop = 62;
constexpr Rectangle NameBox{-280, -270, 420, 60}, FamilyBox{-250, 205, 500, 44};
constexpr double PlateWidth = 120, PlateLine = 20, PlateSize = 16;
constexpr Point BondsPlace{205, -170};
constexpr double FamilyY = 227;

constexpr Rectangle RankedName{-260, -218, 520, 44}, RankedServer{-260, -162, 520, 44};
constexpr Point RankedTeams{-205, -104};
constexpr double RankedPitch = 100;

// Each form has a name of its own.
std::string nameOf(const Value& card)
{
    return formRow(card["card_id"], card["evo_level"].toInt(), card["break_level"].toInt())["name"].text();
}

std::string serverName(const std::string& server)
{
    const int number = Value(server.substr(std::min<std::size_t>(1, server.size()))).toInt();
    const Value row = DataModel::serversList[number - 1];
    return (row["name"].text().empty() ? row["showSPName"] : row["name"]).text();
}

} // namespace

void CheckTeamPanel::build()
{
    TeamOverlay::build();
    _art = assets().hold({"checkTeam"}, whileAlive(this, [this] { show(); }));
}

// Beneath the buttons that a subclass may have added meanwhile.
void CheckTeamPanel::show()
{
    const auto team = make<BaseSprite>();
    addChildAt(team, 1);
    team->putImage("check_team");
    team->put(make<QuadText>(teamInfo["name"].text(), 48, White, NameBox.width, NameBox.height, "left"), NameBox.x,
        NameBox.y);
    for (const Value& card : teamInfo["detail_cards"].items())
        if (const int place = card["place"].toInt(); place >= 0 && place < static_cast<int>(std::size(Places))) {
            const auto hero = team->put(make<BaseSprite>(), Places[place].x, Places[place].y);
            const auto picture = GameCard::of(card);
            picture->setScale(CardScale);
            hero->put(picture);
            hero->putImage("check_team_name", 0, PlateDrop);
            const auto line = [&](const std::string& text, double y) {
                hero->put(make<QuadText>(text, PlateSize, White, PlateWidth, PlateLine), -PlateWidth / 2, y);
            };
            line(nameOf(card), PlateDrop - PlateLine);
            line("Lv:" + card["level"].text(), PlateDrop);
        }
    team->put(make<BondList>(teamInfo["detail_cards"]), BondsPlace.x, BondsPlace.y);
    if (const std::string family = teamInfo["fname"].text(); !family.empty()) {
        team->putImage("team_fname_bg", 0, FamilyY);
        team->put(make<QuadText>(family, 30, White, FamilyBox.width, FamilyBox.height), FamilyBox.x, FamilyBox.y);
    }
}

void CheckTeamFormPanel::build()
{
    TeamOverlay::build();
    putImage("FormTeam");
    const auto write = [this](const Rectangle& box, const std::string& text) {
        put(make<QuadText>(text, 40, White, box.width, box.height), box.x, box.y);
    };
    write(RankedName, teamInfo["name"].text());
    write(RankedServer, serverName(teamInfo["server"].text()));
    put(make<BaseChooser>(rowsOf<FormHeroView>(), 0, RankedPitch), RankedTeams.x, RankedTeams.y)
        ->setData(teamInfo["detail_cards"]);
}
