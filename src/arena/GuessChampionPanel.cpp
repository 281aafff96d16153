#include "arena/GuessChampionPanel.h"

#include "arena/AcrossController.h"
#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameText.h"

namespace {

enum Text { Gems = 10015, Silver = 10016, ShareOfGuesses = 19127, KnockedOut = 19128, IsChampion = 19129 };
enum Result { Won = 1, Lost };

// From the panel's origin, in design units.
constexpr Point ExitPlace{260, -345};
constexpr double TableHeight = 0, ShareHeight = -225, PercentHeight = -175;
constexpr double OptionsTop = -60, OptionWidth = 280, OptionHeight = 80, OptionTextSize = 20;
constexpr double ReportsTop = -313, ReportsWidth = 1000, ReportsHeight = 630, ReportPitch = 140;

// From the middle of a report.
constexpr Rectangle OwnName{-275, -26, 202, 40}, Versus{-71, -26, 62, 40}, FoeName{-7, -26, 202, 40};
constexpr Point StampPlace{245, -6};
constexpr double NameSize = 26;

constexpr Colour Red = 0xFF6A55;

void leave()
{
    make<AcrossController>()->enterAcross();
}

// A stake. A tap on it is the bet.
class GuessChampionView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const int currency = config["moneyType"].same("gold") ? Silver : Gems;
        setBtn(
            0, 0, "across_guessBtn", [this] { make<AcrossController>()->guess(config, config["id"]); }, {},
            getText(currency) + ": " + config["cost"].text(), "", OptionTextSize);
    }
};

class AcrossReportView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage("across_list_bg");
        if (const std::string heading = config["str"].text(); !heading.empty()) {
            addListText(600, 50, -300, -31, heading, 30);
            return;
        }
        const auto write = [this](const Rectangle& box, const std::string& text, const char* align) {
            addListText(box, text, NameSize, White, "normal", align);
        };
        write(OwnName, DataModel::userObject->name, "right");
        write(Versus, "VS", "center");
        write(FoeName, "[" + config["server"].text() + "]" + config["name"].text(), "left");
        putImage(config["result"]["result"].toInt() == Won ? "across_win" : "across_lose", StampPlace.x, StampPlace.y);
    }
};

}

// --- The guess

void GuessChampionPanel::build()
{
    BasePanel::build();
    showWith({"across"}, [this] { show(); });
}

void GuessChampionPanel::show()
{
    putImage("across_guessBg", 0, TableHeight);
    const auto write = [this](const std::string& text, Colour colour, double height) {
        const auto line = put(make<GameText>(500, 40, text, colour, true, 25, "none"), 0, height);
        ::rePivot(*line);
    };
    write(getText(ShareOfGuesses), White, ShareHeight);
    write(_finalist["perc"].text() + "%", Red, PercentHeight);

    std::vector<Value> options;
    DataModel::acrossGuess.each([&](std::string_view id, const Value& row) {
        Value option = row.copy();
        option.set("id", id);
        option.set("role_id", _finalist["role_id"]);
        option.set("role_server", _finalist["role_server"]);
        options.push_back(option);
    });
    put(make<CustomizeChooser>(rowsOf<GuessChampionView>(), OptionWidth, OptionHeight, 2), 0, OptionsTop)
        ->setData(std::move(options));
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", leave);
}

// --- The reports

std::vector<Value> AcrossReportPanel::sorted(const Value& reports)
{
    std::vector<Value> won, lost; // before the finals
    Value finals = Value::object();
    for (const Value& report : reports.items()) {
        const Value type = report["result"]["type"];
        if (!type.same("kickout"))
            finals.set(type.text(), report);
        else if (report["result"]["result"].toInt() == Lost)
            lost.insert(lost.begin(), report);
        else
            won.push_back(report);
    }
    std::vector<Value> rows;
    for (const char* stage : {"finals_2", "finals_4", "finals_8"})
        if (!finals[stage].isNull())
            rows.push_back(finals[stage]);
    rows.insert(rows.end(), lost.begin(), lost.end());
    rows.insert(rows.end(), won.begin(), won.end());
    if (rows.empty())
        return rows;

    const Value latest = rows.front()["result"];
    if (latest["result"].toInt() == Lost)
        rows.insert(rows.begin(), Value::object({{"str", getText(KnockedOut)}}));
    else if (latest["type"].same("finals_2") && latest["result"].toInt() == Won)
        rows.insert(rows.begin(), Value::object({{"str", getText(IsChampion)}}));
    return rows;
}

void AcrossReportPanel::build()
{
    ListPanel::build();
    putList(rowsOf<AcrossReportView>(), ReportPitch, ReportsTop, ReportsWidth, ReportsHeight);
    showWith({"across"}, [this] { _list->setData(sorted(_reports)); });
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", leave);
}
