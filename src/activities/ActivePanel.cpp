#include "activities/ActivePanel.h"

#include "activities/AnswersPanel.h"
#include "activities/NoodleController.h"
#include "arena/WorldBossController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameText.h"

namespace {

// In design units from the middle of the panel, and of a tile.
constexpr double ListTop = -370, ListWidth = 640, ListHeight = 692, TilePitch = 175;
constexpr Point StatusPlace{37, 30}; // in the dark strip below the name
constexpr double StatusWidth = 230, StatusHeight = 36, StatusSize = 26, BossTimeSize = 25;

constexpr Colour Green = 0x00FF00, Red = 0xFF0000;

enum Texts { Open = 17035, Done = 17036, MinutesToGo = 17037, HoursToGo = 17038 };

constexpr std::pair<const char*, const char*> entryPoints[] = {
    {"daysigin", "addEveryDaySginPanel"},
    {"fatebarrier", "addCombinedcardPointPanel"},
    {"noodle", "addNoodlePanel"},
    {"answer", "addAnswerPanel"},
    {"activePoint", "getActivePointTimer"},
    {"worldwar", "initWorldwar"},
    {"worldBoss", "getWorldBossInfo"},
    {"beast", "addBeastPointPanel"},
    {"heropve", "addHeroPointPanel"},
    {"mine", "getMineAward"},
    {"nationalwar", "enterNationalWar"},
    {"acrossmine", "enterAcrossMine"},
    {"combineItem", "addCombinePanel"},
    {"across", "enterAcross"},
};

bool isDone(const std::string& activity)
{
    if (activity == "answer")
        return static_cast<int>(AnswersPanel::answerQ.size()) >= AnswersPanel::questionsToday();
    if (activity == "noodle")
        return !DataModel::gameUserObject->noodle;
    return activity == "daysigin" && !DataModel::gameUserObject->daySgin;
}

}

void ActivePanel::build()
{
    ListPanel::build();
    const bool isInReview = DataModel::isInReview();
    showWith({isInReview ? "app_activeViewBG" : "activeViewBG"}, [this] { showList(); });
}

void ActivePanel::showList()
{
    std::vector<Value> tiles;
    DataModel::active.each([&](std::string_view, const Value& activity) {
        if (activity["needlevel"].toInt() <= DataModel::userObject->level)
            tiles.push_back(activity);
    });
    putList(rowsOf<ActiveAreaView>(), TilePitch, ListTop, ListWidth, ListHeight);
    _list->setData(std::move(tiles));
}

void ActivePanel::dataChanged(std::string_view what)
{
    if (what == "day")
        _list->refresh();
}

void ActiveAreaView::build()
{
    BaseView::build();
    const std::string activity = config["activeName"].text();
    const auto picture = putImage("active_" + activity);
    onTap(*picture, [activity] {
        for (const auto& [name, entryPoint] : entryPoints)
            if (activity == name)
                hub().open(entryPoint);
    });
    if (activity == "worldBoss")
        make<WorldBossController>()->getStartTimer(whileAlive(this, [this] { showBossTime(); }));
    else if (activity == "noodle" && isDone(activity))
        askForMeal();
    else
        showStatus();
}

// Only the server knows when the next one is ready.
void ActiveAreaView::askForMeal()
{
    const auto meal = make<NoodleController>();
    meal->callback = whileAlive(this, [this](const Value&) { showStatus(); });
    meal->initNoodle();
}

void ActiveAreaView::showBossTime()
{
    const int minutes = stage().worldBossTimer / 60, hours = minutes / 60;
    const bool isOpen = stage().worldBossTimer <= 0;
    const std::string text = isOpen ? getText(Open)
        : hours > 0                 ? std::to_string(hours) + getText(HoursToGo)
                                    : std::to_string(minutes) + getText(MinutesToGo);
    const auto time = make<GameText>(StatusWidth, StatusHeight, text, isOpen ? Green : Red, true, BossTimeSize, "none");
    time->setHAlign("right");
    put(time, StatusPlace.x, StatusPlace.y);
}

// In its colour, above a shadow.
void ActiveAreaView::showStatus()
{
    const bool isOver = isDone(config["activeName"].text());
    const std::string text = getText(isOver ? Done : Open);
    const Colour colour = isOver ? Red : Green;
    for (const auto& [depth, shade] : {std::pair(1, Colour(Black)), std::pair(0, colour)})
        put(make<GameText>(StatusWidth, StatusHeight, text, shade, true, StatusSize, "none"), StatusPlace.x,
            StatusPlace.y + depth);
}
