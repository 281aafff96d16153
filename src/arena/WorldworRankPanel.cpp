#include "arena/WorldworRankPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "lineup/CheckTeamPanel.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"

namespace {

enum Text { BestFloor = 10177, Score = 10178, DaysOnList = 10179 };

// From the panel's origin, in design units.
constexpr Point ExitPlace{250, -330}, HelpPlace{-10, -330}, HelpPage{-320, -10};
constexpr double ListTop = -290, ListWidth = 680, ListHeight = 550, RowHeight = 138;

// From the middle of a row.
constexpr double PortraitX = -245, RankX = 245, RankWidth = 110;
constexpr double NameX = -185, NameHeight = -56, UpperLine = -20, LowerLine = 18, LineHeight = 38;
constexpr double FigureSize = 34, DaysSize = 20;
constexpr Colour Green = 0x5CFF5C, NearWhite = 0xF2F2F2;

class WorldworRankView : public BaseView {
public:
    WorldworRankView(int slot, const Value& row, WorldworRankPanel& screen) : BaseView(slot, row), _screen(screen) { }

protected:
    void build() override
    {
        BaseView::build();
        putImage("worldwar_rank_bg");
        if (config.has("text")) {
            addListText(550, 100, -275, -50, config["text"].text(), 28, NearWhite);
            return;
        }
        onTap(*put(heroFrame(config["displayCard"], HeroFrame::Large, OnTap::Nothing), PortraitX),
            [this] { _screen.showTeam(config); });
        addListText(300, LineHeight, NameX, NameHeight, config["name"].text(), 30, White, "normal", "left");
        addListText(RankWidth, 80, RankX - RankWidth / 2, -40, config["rank"].text(), 60);
        tell("LV:", NameX, UpperLine, 60, config["leve"]);
        tell(getText(BestFloor), -60, UpperLine, 180, config["maxleve"]);
        tell(getText(Score) + ":", NameX, LowerLine, 110, config["maxscroce"]);
        if (const Value days = config["upDay"]; days.isSet())
            addListText(190, LineHeight, 10, LowerLine, getText(DaysOnList, Value::object({{"day", days}})), DaysSize,
                White, "normal", "left");
    }

private:
    void tell(const std::string& caption, double x, double y, double captionWidth, const Value& value)
    {
        addListText(captionWidth, LineHeight, x, y, caption, FigureSize, White, "normal", "left");
        addListText(90, LineHeight, x + captionWidth, y, value.text(), FigureSize, Green, "normal", "left");
    }

    WorldworRankPanel& _screen;
};

}

void WorldworRankPanel::build()
{
    ListPanel::build();
    addHeader({.title = "title_rank", .frame = ""});
    helpMask("worldwar", HelpPlace.x, HelpPlace.y, HelpPage.x, HelpPage.y);
    setBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addWorldwarMainPanel"); });
    putList([this](int slot, const Value& row) { return make<WorldworRankView>(slot, row, *this); }, RowHeight, ListTop,
        ListWidth, ListHeight);
    showWith({"worldwarBG"}, [this] {
        std::vector<Value> rows = _rows.items();
        rows.insert(rows.begin(), Value::object({{"text", DataModel::setting("worldwar_rankInfo")}}));
        _list->setData(std::move(rows));
    });
}

void WorldworRankPanel::showTeam(const Value& row)
{
    make<CheckTeamPanel>(row)->showOver(*this);
}
