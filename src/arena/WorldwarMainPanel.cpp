#include "arena/WorldwarMainPanel.h"

#include "arena/WorldwarController.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "hub/Backdrop.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int ChooseOne = 10157; // text
constexpr int TriesADay = 3;

// --- The lobby, from the panel's origin, in design units.
constexpr Point EnterPlace{0, 205}, RankingPlace{240, -385};
constexpr struct {
    const char* caption;
    Point place;
} Captions[] = {{"worldwar_fightCount", {-180, 359}}, {"worldwar_fight_num", {15, 359}}, {"worldwar_rank", {205, 359}},
    {"worldwar_main_footer", {0, 316}}};
constexpr Point FigurePlaces[] = {{-140, 359}, {45, 359}, {247, 359}, {-145, 316}, {130, 316}}; // left, middle
constexpr double FigureWidth = 130, FigureHeight = 36, FigureSize = 26;

// --- The choice of the first blessing, from the panel's origin.
constexpr double BoardHeight = -60, HeadingHeight = -330;
constexpr Point BestPlace{-130, -265}, SizePlace{-130, -220};
constexpr double ValueX = 10;
constexpr double CardsHeight = -10, CardWidth = 350, CardHeight = 145, CardsTop = CardsHeight - CardHeight;
constexpr double FootHeight = 200, FootWidth = 580;

// Both screens stand before the tower, in place of the top bar.
Ref<Backdrop> towerGround(BasePanel& panel, Action shown)
{
    return make<Backdrop>(panel,
        Backdrop::Style{
            .sets = {"worldwarBG"}, .picture = "worldwarBG", .hides = Backdrop::TopBar, .shown = std::move(shown)});
}

// A blessing. It is taken as soon as a finger touches it.
class WorldWarInitBuffView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage(config["icon"].text())->onTouch([kind = config["type"]](const Touch& touch) {
            if (touch.began())
                make<WorldwarController>()->chooseFirstBuff(kind);
        });
    }
};

}

void WorldwarMainPanel::build()
{
    BasePanel::build();
    _ground = towerGround(*this, [this] { show(); });
}

void WorldwarMainPanel::show()
{
    for (const auto& [caption, place] : Captions)
        putImage(caption, place.x, place.y);
    for (std::size_t i = 0; i < _figures.size(); ++i)
        _figures[i] = put(make<QuadText>("", FigureSize, White, FigureWidth, FigureHeight, "left"), FigurePlaces[i].x,
            FigurePlaces[i].y - FigureHeight / 2);
    PngBtn(EnterPlace.x, EnterPlace.y, "btn_in_warldwar", [this] { enter(); });
    setBtn(RankingPlace.x, RankingPlace.y, "btn_worldwar_rank", [] { make<WorldwarController>()->getRank(); });
    updateText();
}

void WorldwarMainPanel::updateText()
{
    const Value run = WorldwarController::lobbyData["worldwar"];
    const int triesLeft = run["num"].toInt();
    const std::string figures[] = {std::to_string(TriesADay - triesLeft), std::to_string(triesLeft),
        WorldwarController::lobbyData["rank"].text(), std::to_string(run["maxlevel"].toInt()),
        std::to_string(run["totalscroce"].toInt())};
    for (std::size_t i = 0; i < _figures.size(); ++i)
        _figures[i]->setText(figures[i]);
}

void WorldwarMainPanel::dataChanged(std::string_view what)
{
    if (what == "day")
        make<WorldwarController>()->initWorldwar();
    else if (what == "worldwar")
        updateText();
}

// The lobby shows what the player found when he came. Since then he may have begun his climb, and have come back
// over the ranking.
void WorldwarMainPanel::enter()
{
    if (WorldwarController::lobbyData.empty())
        make<WorldwarController>()->initWorldwar(); // a new day has begun, and nothing was heard of it
    if (WorldwarController::lobbyData["worldwar"]["num"].toInt() == 0)
        return;
    const Value run = WorldwarController::roleData["worldwar"];
    const bool isNew = run["curlevel"].toInt() == 1 && run["choosebuff"].isSet();
    hub().open(isNew ? "addWorldwarInitBuffPanel" : "addWorldwarPanel");
}

void worldwarInitBuffPanel::build()
{
    BasePanel::build();
    _ground = towerGround(*this, [this] { show(); });
}

void worldwarInitBuffPanel::show()
{
    const Value blessings = WorldwarController::lobbyData["buff"];
    putImage("worldwar_bg", 0, BoardHeight);
    putImage("worldwar_initbuff", 0, HeadingHeight);
    const auto tell = [this](const char* caption, Point place, const std::string& value) {
        putImage(caption, place.x, place.y);
        put(make<QuadText>(value, FigureSize, White, FigureWidth, FigureHeight, "left"), ValueX,
            place.y - FigureHeight / 2);
    };
    tell("worldwar_initbuff_maxscroce", BestPlace, WorldwarController::lobbyData["yestodayMaxScroce"].text());
    tell("worldwar_initbuff_atr", SizePlace, std::to_string(blessings["atk"].toInt()) + "%");

    putImage("worldwar_initbuff_bg", 0, CardsHeight);
    std::vector<Value> cards;
    for (const std::string kind : {"def", "atk", "mp", "hp"})
        cards.push_back(Value::object({{"icon", "buff_" + kind}, {"type", kind}, {"value", blessings[kind]}}));
    put(make<CustomizeChooser>(rowsOf<WorldWarInitBuffView>(), CardWidth, CardHeight, 2), 0, CardsTop)
        ->setData(std::move(cards));
    put(make<QuadText>(getText(ChooseOne), FigureSize, White, FootWidth, FigureHeight), -FootWidth / 2, FootHeight);
}
