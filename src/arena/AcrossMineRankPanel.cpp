#include "arena/AcrossMineRankPanel.h"

#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "toolkit/DigitRow.h"
#include "toolkit/GameButton.h"

#include <cmath>

namespace {

enum Text { OfServer = 10188, Share = 19116, Score, BestFamily, BestFighter, Resting };

// From the panel's origin, in design units.
constexpr double TitleHeight = -330, LeftButton = 27, RightButton = 173, ExitX = 286;
constexpr double ListWidth = 1150;
constexpr double WeekPitch = 135, WeekTop = -295, WeekHeight = 622; // down to the news
constexpr double ClosedPitch = 150, ClosedTop = -245, ClosedHeight = 572;
constexpr Point StripPlace{0, -273};

// From the middle of a row.
constexpr int Medals = 3; // places with a picture of their own
constexpr double RankX = -235, TextX = -180, TextWidth = 300;
constexpr double ServerTop = -50, NameTop = -18, ScoreTop = 16, LineHeight = 34, LineSize = 24;
constexpr double RibbonHeight = -68;

constexpr Colour Cyan = 0x00FFFF;

std::vector<Value> best(const Value& rows)
{
    std::vector<Value> sorted;
    for (const Value& row : rows.items())
        sorted.push_back(row.copy());
    sortRows(sorted, {{"value", SortBy::NumberDown}});
    return sorted;
}

// Scores become parts of the total.
std::vector<Value> shares(const Value& ranking)
{
    std::vector<Value> rows = best(ranking["serverRank"]);
    const double total = ranking["total"].toNumber();
    for (Value& row : rows)
        row.set("value", total == 0 ? 0 : row["value"].toNumber() / total);
    return rows;
}

}

// --- This week

void AcrossMineRankPanel::build()
{
    ListPanel::build();
    addHeader({.title = "title_rank", .frame = ""});
    PngBtn(ExitX, TitleHeight, "com_exit", [] { hub().open("addAcrossMinePanel"); });
    putList(rowsOf<AcrossMineRankView>(), WeekPitch, WeekTop, ListWidth, WeekHeight);
    showWith({"mine"}, [this] {
        PngBtn(LeftButton, TitleHeight, "personalStatistics_btn", [this] { showSorted("person"); });
        PngBtn(RightButton, TitleHeight, "familyStatistics_btn", [this] { showSorted("family"); });
        _list->setData(_info["person"]);
    });
}

void AcrossMineRankPanel::showSorted(const char* list)
{
    _list->flush();
    _list->setData(best(_info[list]));
}

// --- Between two seasons

void AcrossMineClosedPanel::build()
{
    ListPanel::build();
    addHeader({.title = "title_rank", .frame = ""});
    putList(rowsOf<AcrossMineRankView>(), ClosedPitch, ClosedTop, ListWidth, ClosedHeight);
    showWith({"mine"}, [this] { show(); });
}

void AcrossMineClosedPanel::show()
{
    putImage("info_bg", StripPlace.x, StripPlace.y);
    put(make<QuadText>(getText(Resting), LineSize, Cyan, 560, LineHeight), StripPlace.x - 280,
        StripPlace.y - LineHeight / 2);
    PngBtn(LeftButton, TitleHeight, "totalRank_btn", [this] { showRows(allTime(_info)); });
    PngBtn(RightButton, TitleHeight, "weeklyRank_btn", [this] { showRows(lastWeek(_info)); });
    showRows(allTime(_info));
}

void AcrossMineClosedPanel::showRows(std::vector<Value> rows)
{
    _list->flush();
    _list->setData(std::move(rows));
}

std::vector<Value> AcrossMineClosedPanel::allTime(const Value& info)
{
    return shares(info["totalServerRank"]);
}

std::vector<Value> AcrossMineClosedPanel::lastWeek(const Value& info)
{
    std::vector<Value> all;
    const auto add = [&](const char* type, const std::vector<Value>& rows) {
        int rank = 0;
        for (Value row : rows) {
            row.set("rank", ++rank);
            row.set("type", type);
            all.push_back(row);
        }
    };
    add("server", shares(info["curServerRank"]));
    add("family", best(info["curFamilyRank"]));
    add("person", best(info["curPersonRank"]));
    return all;
}

// --- A row of both

std::string AcrossMineRankView::scoreText(double value)
{
    return value < 1 ? getText(Share) + std::to_string(wholePart(value * 100)) + "%"
                     : getText(Score) + Value(std::trunc(value)).text();
}

void AcrossMineRankView::build()
{
    BaseView::build();
    putImage("Achieve_bg");
    const int rank = config["rank"].toInt();
    addRank(rank != 0 ? rank : dataIndex + 1);
    const auto addLine = [this](double top, const std::string& text) {
        addShadowedText(TextWidth, LineHeight, TextX, top, text, LineSize);
    };
    addLine(ServerTop, "s" + config["server"].text() + getText(OfServer));
    addLine(NameTop, config["name"].text());
    addLine(ScoreTop, scoreText(config["value"].toNumber()));

    for (const auto& [type, praise] : {std::pair("family", BestFamily), {"person", BestFighter}})
        if (rank == 1 && config["type"].same(type)) {
            putImage("com_atr_bg", 0, RibbonHeight);
            addShadowedText(TextWidth, LineHeight, -TextWidth / 2, RibbonHeight - LineHeight / 2, getText(praise),
                LineSize, White, "center");
        }
}

void AcrossMineRankView::addRank(int rank)
{
    if (rank <= Medals) {
        putImage("beastTopNo_" + std::to_string(rank), RankX);
        return;
    }
    const auto digits = put(make<BaseSprite>(), RankX);
    digitRow(*digits, "beastTop_", rank);
    ::rePivot(*digits);
}
