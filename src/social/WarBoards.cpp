#include "social/WarBoards.h"

#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "social/NationalWarController.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

namespace {

constexpr int NoReports = 18071; // text

// From the upper left corner of a points board, in design units.
constexpr double BoardWidth = 620, ListTop = 162, ListWidth = 580, RowHeight = 40, CloseGap = 60;
constexpr double PlaceX = 30, LastColumnEnds = 598, ColumnGap = 6;
constexpr Rectangle CountryBoxes[]
    = {{128, 30, 80, 26}, {320, 30, 80, 26}, {512, 30, 80, 26}, {128, 76, 80, 26}, {362, 76, 80, 26}};
constexpr int FirstCountry = 10001;

// The board with the reports, from its middle.
constexpr Colour ReportsColour = 0x1d1d38;
constexpr double ReportsWidth = 595, ReportsHeight = 610, EdgeY = 310;
constexpr Point ReportsExit{250, -300};
constexpr double ReportsTop = -250, ReportsListWidth = 640, ReportsListHeight = 550, ReportHeight = 127;
constexpr Rectangle ReportBox{-280, -35, 420, 70};
constexpr double WatchX = 225;
constexpr Colour Gold = 0xf3cc0d;

std::string textOf(const Value& player, const char* key)
{
    return player[key].text();
}

std::string serverOf(const Value& player)
{
    return "[" + player["server"].text() + "]";
}

}

void PointsBoard::build()
{
    BaseSprite::build();
    coverScreen(0);
    putImage(_look.picture);
    const double left = -BoardWidth / 2, top = -_look.height / 2;
    const auto row = [this, left](int slot, const Value& player) -> Ref<BaseView> {
        const auto view = make<BaseView>(slot, player);
        const auto write = [&](double x, double end, const std::string& text) {
            view->addListText(
                end - ColumnGap - x, RowHeight, left + x, -RowHeight / 2, text, 30, White, "normal", "left");
        };
        write(PlaceX, _look.columns.front().first, std::to_string(slot + 1));
        for (auto column = _look.columns.begin(); column != _look.columns.end(); ++column) {
            const auto next = std::next(column);
            write(column->first, next == _look.columns.end() ? LastColumnEnds : next->first, column->second(player));
        }
        return view;
    };
    const auto list = make<BaseChooser>(row, 0, RowHeight);
    put(make<ScrollContainer>(list, ListWidth, _look.listHeight), 0, top + ListTop);
    std::vector<Value> players = _reply[_look.players].items();
    sortRows(players, {{"integral", SortBy::NumberDown}});
    list->setData(std::move(players));
    showCountries();
    setBtn(0, top + ListTop + _look.listHeight + CloseGap, "guanbi", [this] { dispose(); });
}

void PointsBoard::showCountries()
{
    const Value money = _reply["city_money"];
    if (money.isNull())
        return;
    for (int country = FirstCountry; const Rectangle& box : CountryBoxes)
        put(make<QuadText>(money[country++].text(), 28, White, box.width, box.height), box.x - BoardWidth / 2,
            box.y - _look.height / 2);
}

JifenInfoPanel::JifenInfoPanel(const Value& reply)
    : PointsBoard({.picture = "nationalwar_infojifen",
                      .height = 760,
                      .listHeight = 440,
                      .players = "natiocwal_integral",
                      .columns = {{95, [](const Value& player) { return textOf(player, "name"); }}, {330, serverOf},
                          {490, [](const Value& player) { return textOf(player, "integral"); }}}},
        reply)
{
}

fightInfoPanel::fightInfoPanel(const Value& reply)
    : PointsBoard({.picture = "nationalwar_info",
                      .height = 560,
                      .listHeight = 236,
                      .players = "tarquell",
                      .columns = {{95, [](const Value& player) { return serverOf(player) + textOf(player, "name"); }},
                          {350, [](const Value& player) { return textOf(player, "fightpoint"); }},
                          {490, [](const Value& player) { return textOf(player, "integral"); }}}},
        reply)
{
}

void FightReportPanel::build()
{
    BaseSprite::build();
    coverScreen(0);
    const auto board = make<Quad>(ReportsWidth * design().scale, ReportsHeight * design().scale, ReportsColour);
    ::rePivot(*board);
    put(board);
    const auto upper = putImage("info_top", 0, -EdgeY);
    upper->setScaleX(1.1);
    upper->setScaleY(1.3);
    putImage("info_bottom", 0, EdgeY);
    if (_reports.empty())
        put(make<QuadText>(getText(NoReports), 50, White, ReportsWidth, 60), -ReportsWidth / 2, -30);
    const auto list = make<BaseChooser>(rowsOf<NationalwarReportView>(), 0, ReportHeight);
    put(make<ScrollContainer>(list, ReportsListWidth, ReportsListHeight), 0, ReportsTop);
    list->setData(_reports);
    setBtn(ReportsExit.x, ReportsExit.y, "com_exit", [this] { dispose(); });
}

void NationalwarReportView::build()
{
    BaseView::build();
    putImage("item_bg");
    addListText(ReportBox, config["info"].text(), 30, config["result"].isSet() ? Gold : White, "normal", "left");
    onTap(*putImage("btn_showReport", WatchX),
        [time = config["time"]] { make<NationalWarController>()->getReportFight(time); });
}
