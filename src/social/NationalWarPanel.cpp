#include "social/NationalWarPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "engine/display/Quad.h"
#include "social/DraggedMap.h"
#include "social/MainCityView.h"
#include "social/NationalChatPanel.h"
#include "social/NationalNoticeView.h"
#include "social/NationalWarController.h"
#include "social/NormalCityView.h"
#include "social/WarBoards.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"

namespace {

enum CityType { Capital = 1, Fortress, City };

// The text that names a holder, and how pictures of his cities end.
constexpr std::pair<int, const char*> Holders[]
    = {{19148, "fire"}, {19149, "wind"}, {19150, "thunder"}, {19151, "soil"}, {19152, "water"}, {19153, "tarquell"}};

// From the middle of the screen's upper edge, in design units. The board and the phases of the war leave these rims
// free: some of them can't be closed, and the player must be able to leave.
constexpr double LowerRim = 930, UpperRim = 30;
constexpr double BackX = -250, TarquellX = -85, PointsX = 75, ReportsX = 235, ChatX = 245;

constexpr double ArrowPace = 18; // pictures a second
constexpr Point ArrowOfCapital{42, -20}, ArrowOfFortress{16, -16}, ArrowOfCity{10, -15}; // from the upper left corner

constexpr double ScreenMiddle = DesignStage::rawHeight / 2.0, ReportsMiddle = 488;

std::string cityPicture(const Value& city)
{
    const int type = city["cityType"].toInt();
    std::string picture = type == Capital ? "mainCity_" : type == Fortress ? "fortress_" : "city_";
    for (const auto& [name, ending] : Holders)
        if (city["countryName"].same(getText(name)))
            return picture + ending;
    return picture + "0";
}

}

std::string NationalWarPanel::titleText(const Value& title, int inTarquell)
{
    const int texts[] = {19165, 19166, 19167, 19168, 19169, inTarquell}; // from title 1 on
    const int number = title.toInt();
    return number >= 1 && number <= std::ssize(texts) ? getText(texts[number - 1]) : "";
}

void NationalWarPanel::build()
{
    BasePanel::build();
    showWith({"nationalwar", "nationalwar_map", "nationalwar_new"}, [this] { show(); });
}

void NationalWarPanel::show()
{
    const auto map = put(make<DraggedMap>(GameAssetManager::getIMG("nationalwar_map", false, false)));
    const Value place = DataModel::cityState[DataModel::roleState["position"]]["position"];
    if (!place.isNull())
        map->centre(place[0].toNumber(), place[1].toNumber());
    _cities = map->put(make<BaseSprite>());
    refreshCityState();
    addButtons();
    put(make<NationalNoticeView>(_entry));
}

void NationalWarPanel::addButtons()
{
    setBtn(BackX, LowerRim, "btn_back", [] { hub().open("addActivePanel"); });
    setBtn(TarquellX, LowerRim, "tarquellchengyuaninfo", [this] { getWarfightinfo(); });
    setBtn(PointsX, LowerRim, "gerenjifeninfo", [this] { getWarjifeninfo(); });
    setBtn(ReportsX, LowerRim, "btn_reportView", [this] { fightReportHandler(); });
    setBtn(ChatX, UpperRim, "btn_speak", [this] { chatHandler(); });
}

void NationalWarPanel::dataChanged(std::string_view what)
{
    if (what == "roleState" && _country)
        _country->refreshView();
    if (what == "day" && _city)
        _city->ask(); // he can move and defend as often as before
    if (what != "cityState")
        return;
    refreshCityState();
    if (_city)
        _city->refresh();
}

// --- The cities

void NationalWarPanel::refreshCityState()
{
    _cities->disposeChildren();
    DataModel::cityState.each([this](std::string_view, const Value& city) {
        const Value place = city["position"];
        const auto button = _cities->setBtn(
            place[0].toNumber(), place[1].toNumber(), cityPicture(city), [this, city] { cityHandler(city); });
        if (city["id"].same(DataModel::roleState["position"]))
            addArrow(*button, city["cityType"].toInt());
    });
}

void NationalWarPanel::addArrow(GameButton& city, int cityType)
{
    const Point corner{-city.width() / 2 / design().scale, -city.height() / 2 / design().scale};
    const Point place = cityType == Capital ? ArrowOfCapital : cityType == Fortress ? ArrowOfFortress : ArrowOfCity;
    const auto arrow = GameAssetManager::getMC("jiantou", ArrowPace);
    scheduler().add(arrow.get());
    city.put(arrow, corner.x + place.x, corner.y + place.y);
}

// --- What opens from it

void NationalWarPanel::cityHandler(const Value& city)
{
    const int type = city["cityType"].toInt();
    const bool isForMembers = type == Fortress || type == City;
    if (isForMembers && !DataModel::roleState["country"].isSet()) {
        stage().addMsgboxPanel("Join country can see it !", Box::Ok);
        return;
    }
    const auto request = make<NationalWarController>();
    if (type == Capital) {
        request->callback = whileAlive(this, [this](const Value& reply) { enterMainCity(reply["country"]["id"]); });
        request->getCountryData(city["country"]);
    } else if (isForMembers) {
        request->callback = whileAlive(this, [this](const Value& reply) { enterNormalCity(reply["cityData"]); });
        request->getCityData(city["id"]);
    }
}

void NationalWarPanel::enterMainCity(const Value& country)
{
    if (!country.isNull())
        _country = put(make<MainCityView>(country));
}

void NationalWarPanel::enterNormalCity(const Value& city)
{
    if (city.isSet())
        _city = put(make<NormalCityView>(city));
}

template <class Board>
void NationalWarPanel::showBoard(void (NationalWarController::*ask)())
{
    const auto request = make<NationalWarController>();
    request->callback = whileAlive(this, [this](const Value& reply) {
        if (!reply.empty())
            put(make<Board>(reply), 0, ScreenMiddle);
    });
    (request.get()->*ask)();
}

void NationalWarPanel::getWarfightinfo()
{
    showBoard<fightInfoPanel>(&NationalWarController::getLookAfter);
}

void NationalWarPanel::getWarjifeninfo()
{
    showBoard<JifenInfoPanel>(&NationalWarController::getLookjifenAfter);
}

void NationalWarPanel::fightReportHandler()
{
    make<NationalWarController>()->getReport(
        whileAlive(this, [this](const Value& reports) { put(make<FightReportPanel>(reports), 0, ReportsMiddle); }));
}

void NationalWarPanel::chatHandler()
{
    put(make<NationalChatPanel>());
}
