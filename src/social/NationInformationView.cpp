#include "social/NationInformationView.h"

#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/NationalWarController.h"
#include "social/NationalWarPanel.h"
#include "social/NoticeEditor.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"

#include <algorithm>
#include <cmath>

namespace {

enum Text {
    Nobody = 10127,
    TenThousands = 10181,
    HundredMillions = 19143,
    TarquellName = 19153,
    Realm = 19154,
    Funds = 19155,
    People = 19156,
    Cities = 19157,
    Technology = 19158,
    Contribution = 19163,
    Points = 19164,
    CountryPoints = 19185,
    Silver = 10016,
    TechnologyBonus = 19253
};

constexpr int LeaderTitle = 1;

constexpr std::pair<const char*, const char*> LeaderTitles[] = {{"Fire", "Dravik"}, {"Wind", "Sairon"},
    {"Earth", "Bralmo"}, {"Lightning", "Corvath"}, {"Water", "Meliant"}, {"Tarquell", "Tarquell"}};

// From the middle of the screen's upper edge, in design units.
constexpr double HeadingY = 129, PlayerY = 225, NoticeTop = 315, CountryY = 605, ForeignDrop = 100;
constexpr Point BonusPlace{215, PlayerY}, NoticeCorner{-180, NoticeTop};
constexpr Point EditButton{395, 84}; // from the notice's corner

// From the middle of a board.
constexpr double LinesX = -275, LineWidth = 550, LineHeight = 38, PlayerTop = -57, CountryTop = -150;
constexpr Point BarCorner{-275, 132};
constexpr Rectangle FundsBox{35, 122, 240, 28};

// From the middle of the board with the bonuses.
constexpr Rectangle FirstHeading{-280, -245, 560, 40}, SecondHeading{-280, -10, 560, 40};
constexpr double HeadingPitch = 50, BonusRow = 40, BonusX = -280;
constexpr Point BonusBack{0, 225};

std::string titleText()
{
    return NationalWarPanel::titleText(DataModel::roleState["title"], TarquellName);
}

std::string leaderLine(const Value& country)
{
    std::string line;
    for (const auto& [name, title] : LeaderTitles)
        if (country["name"].same(name))
            line = title;
    const std::string leader = country["leader"].text();
    return line + ":" + (leader.empty() ? getText(Nobody) : leader);
}

void write(BaseSprite& board, const std::vector<std::string>& lines, double top)
{
    for (const std::string& line : lines) {
        board.put(make<QuadText>(line, 26, White, LineWidth, LineHeight, "left"), LinesX, top);
        top += LineHeight;
    }
}

class DarkOverlay : public BaseSprite {
protected:
    void build() override
    {
        BaseSprite::build();
        coverScreen(0.5);
    }
};

// The values that all heroes of the player gain, a few in each row.
void writeBonuses(BaseSprite& board, const Value& bonuses, int inRow, double width, double top)
{
    int place = 0;
    for (const auto& [attribute, value] : bonuses.entries()) {
        const std::string text = RareHandler::getAtuName(attribute) + value.text();
        board.put(make<QuadText>(text, 24, White, width, BonusRow, "left"), BonusX + place % inRow * width,
            top + place / inRow * BonusRow);
        ++place;
    }
}

}

// Both shortened forms count in ten thousands.
std::string NationInformationView::getNumberText(double number)
{
    constexpr double unit = 10000, shortened = 1000000, huge = 100000000;

    if (number <= shortened)
        return Value(number).text();
    return Value(std::floor(number / unit + 0.5)).text() + getText(number > huge ? HundredMillions : TenThousands);
}

void NationInformationView::build()
{
    NationPage::build();
    const std::string name = country()["name"].text();
    put(make<QuadText>(name + (name == getText(TarquellName) ? "" : getText(Realm)), 40, White, 500, 46), -250,
        HeadingY - 23);
    showCountry(isOwnCountry() ? 0 : ForeignDrop);
    if (isOwnCountry()) {
        showPlayer();
        showNotice();
    }
}

void NationInformationView::showCountry(double drop)
{
    const Value record = country();
    const double funds = std::trunc(record["gold"].toNumber()); // thousands give: more than an int holds
    const int level = record["technology"].toInt();
    const auto board = put(make<BaseSprite>(), 0, CountryY + drop);
    board->putImage("nationalinfo_bg");
    const auto figure = [](int text, const std::string& value) { return getText(text) + ": " + value; };
    write(*board,
        {leaderLine(record), figure(People, record["population"].text()), figure(Cities, record["city_count"].text()),
            figure(Funds, getNumberText(funds) + " " + getText(Silver)),
            figure(CountryPoints, getNumberText(std::trunc(record["integral"].toNumber()))),
            figure(Technology, std::to_string(level))},
        CountryTop);

    // The highest technology has no goal any more.
    const Value next = DataModel::technology[10000 + level + 1];
    const double goal = next["exp"].toNumber();
    board->put(make<GameProgressBar>("exp_bar", "exp_bar_frame"), BarCorner.x, BarCorner.y)
        ->change(goal > 0 ? std::min(1.0, funds / goal) : 1);
    const std::string progress = Value(funds).text() + (next.isNull() ? "" : "/" + Value(goal).text());
    board->put(make<QuadText>(progress, 22, Black, FundsBox.width, FundsBox.height), FundsBox.x, FundsBox.y);
}

void NationInformationView::showPlayer()
{
    const auto board = put(make<BaseSprite>(), 0, PlayerY);
    board->putImage("personalInfo_bg");
    write(*board,
        {titleText() + ": " + DataModel::userObject->name,
            getText(Points) + ": " + DataModel::roleState["integral"].text(),
            getText(Contribution) + ": " + DataModel::roleState["contribution"].text()},
        PlayerTop);
    setBtn(BonusPlace.x, BonusPlace.y, "btn_prop", [this] { showProp(); });
}

void NationInformationView::showNotice()
{
    _notice = put(make<NoticeEditor>(NoticeEditor::Look{.edit = "btn_award",
                      .save = "btn_national_sure",
                      .ground = "nationalwar_notice_input",
                      .button = EditButton,
                      .record = "country",
                      .border = 0x00cc00}),
        NoticeCorner.x, NoticeCorner.y);
    _notice->submit = [](const std::string& text) {
        const auto war = make<NationalWarController>();
        war->getText(text);
        return war;
    };
    _notice->show(country()["notice"].text());
    if (DataModel::nationalWarState == NationalWarController::OpenWar
        && DataModel::roleState["title"].toInt() == LeaderTitle)
        _notice->allowEditing();
}

// What technology and title add to all heroes of the player.
void NationInformationView::showProp()
{
    const auto overlay = put(make<DarkOverlay>());
    const auto board = overlay->put(make<BaseSprite>(), 0, DesignStage::rawHeight / 2.0);
    board->putImage("nationalProp_bg");
    const auto heading = [&](const Rectangle& box, const std::string& text) {
        board->put(make<QuadText>(text + ":", 30, White, box.width, box.height, "left"), box.x, box.y);
    };
    heading(FirstHeading, getText(TechnologyBonus));
    if (const int level = country()["technology"].toInt(); level > 0)
        writeBonuses(*board, DataModel::technology[10000 + level]["iron"], 3, 180, FirstHeading.y + HeadingPitch);
    heading(SecondHeading, titleText());
    const int title = DataModel::roleState["title"].toInt();
    writeBonuses(
        *board, DataModel::nationalTitleConfig[10000 + title]["getProp"], 2, 320, SecondHeading.y + HeadingPitch);
    _notice->hideUnder(*overlay);
    board->setBtn(BonusBack.x, BonusBack.y, "btn_goBack", [overlay = overlay.get()] { overlay->dispose(); });
}
