#include "arena/AcrossBasePanel.h"
#include "arena/GuessChampionPanel.h"
#include "core/DataModel.h"

#include <gtest/gtest.h>

// The latest stages come first, then the fights before the finals, lost ones above won ones. A heading tells how the
// tournament has ended for the player.
TEST(AcrossReportPanel, SortsReports)
{
    const auto text = [](const char* id) { return Value::object({{"info", id}}); };
    DataModel::textTransform = Value::object({{"19128", text("out")}, {"19129", text("champion")}});
    enum { Won = 1, Lost };
    struct Fight {
        const char* name;
        const char* type;
        int result;
    };
    const Fight a{"A", "kickout", Won}, b{"B", "kickout", Won}, c{"C", "kickout", Lost}, d{"D", "kickout", Lost};
    const struct {
        std::vector<Fight> reports;
        std::string rows;
    } cases[] = {
        {{}, ""},
        {{a, b}, "A B "},
        {{a, b, c}, "out C A B "},
        {{c, a, d}, "out D C A "},
        {{a, {"8", "finals_8", Won}, {"4", "finals_4", Lost}}, "out 4 8 A "},
        {{a, {"8", "finals_8", Won}, {"4", "finals_4", Won}, {"2", "finals_2", Won}}, "champion 2 4 8 A "},
        {{a, {"8", "finals_8", Won}}, "8 A "},
        {{{"x", "friendly", Won}, a}, "A "},
    };
    for (const auto& [reports, rows] : cases) {
        Value told = Value::list();
        for (const Fight& fight : reports)
            told.push(Value::object(
                {{"name", fight.name}, {"result", Value::object({{"type", fight.type}, {"result", fight.result}})}}));
        std::string seen;
        for (const Value& row : AcrossReportPanel::sorted(told))
            seen += (row["str"].isNull() ? row["name"] : row["str"]).text() + " ";
        EXPECT_EQ(seen, rows);
    }
    DataModel::textTransform = {};
}

// The lit lines lie exactly on the bracket.
TEST(AcrossFinalsPanel, LightsTheWayOfTheChampion)
{
    const auto path = [](int place) {
        std::string lines;
        for (const auto& line : AcrossFinalsPanel::pathFrom(place))
            lines += Value(line.x).text() + "," + Value(line.y).text() + (line.isUpsideDown ? "v" : "")
                + (line.isMirrored ? "<" : "") + " ";
        return lines;
    };
    EXPECT_EQ(path(0), "-160,313 -65,344 0,374 ");
    EXPECT_EQ(path(3), "160,313< 65,344< 0,374 ");
    EXPECT_EQ(path(5), "-96,527v< -65,496v 0,466 ");
}
