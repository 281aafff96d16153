#include "social/NationalWarPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "engine/display/Quad.h"
#include "social/MainCityView.h"
#include "social/NationalNoticeView.h"
#include "social/NationalWarController.h"
#include "social/NormalCityView.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"

#include <algorithm>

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

constexpr double HalfScreen = DesignStage::rawWidth / 2.0, ScreenHeight = DesignStage::rawHeight;

std::string cityPicture(const Value& city)
{
    const int type = city["cityType"].toInt();
    std::string picture = type == Capital ? "mainCity_" : type == Fortress ? "fortress_" : "city_";
    for (const auto& [name, ending] : Holders)
        if (city["countryName"].same(getText(name)))
            return picture + ending;
    return picture + "0";
}

// Stands for each board that is still to come: `put(make<Board>(reply), 0, ScreenHeight / 2)` takes its place.
void tellNotBuilt()
{
    stage().addMsgBoxWarnPanel("This part of the game is not built yet.", Toast::Fading);
}

}

void NationalWarPanel::dim(BaseSprite& view, double darkness)
{
    const auto dark = make<Quad>(design().screenWidth, design().screenHeight, Black);
    dark->setAlpha(darkness);
    ::rePivot(*dark);
    view.put(dark, 0, ScreenHeight / 2);
}

void NationalWarPanel::build()
{
    BasePanel::build();
    showWith({"nationalwar", "nationalwar_map", "nationalwar_new"}, [this] { show(); });
}

void NationalWarPanel::show()
{
    _map = put(make<BaseSprite>());
    _picture = _map->putImage("nationalwar_map");
    _picture->onTouch([this](const Touch& touch) { drag(touch); });
    _cities = _map->put(make<BaseSprite>());
    refreshCityState();
    placeMap();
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
        const auto button = addCity(city);
        if (city["id"].same(DataModel::roleState["position"]))
            addArrow(*button, city["cityType"].toInt());
    });
}

Ref<GameButton> NationalWarPanel::addCity(const Value& city)
{
    const double scale = design().scale;
    return _cities->setBtn(city["position"][0].toNumber() - mapSize().x / 2 / scale,
        city["position"][1].toNumber() - mapSize().y / 2 / scale, cityPicture(city),
        [this, city] { cityHandler(city); });
}

void NationalWarPanel::addArrow(GameButton& city, int cityType)
{
    const Point corner{-city.width() / 2 / design().scale, -city.height() / 2 / design().scale};
    const Point place = cityType == Capital ? ArrowOfCapital : cityType == Fortress ? ArrowOfFortress : ArrowOfCity;
    const auto arrow = GameAssetManager::getMC("jiantou", ArrowPace);
    scheduler().add(arrow.get());
    city.put(arrow, corner.x + place.x, corner.y + place.y);
}

// --- The map on the screen

Point NationalWarPanel::mapSize() const
{
    return {_picture->width(), _picture->height()};
}

// The player's city comes to the middle of the screen. Without one, the map begins at its upper left corner.
void NationalWarPanel::placeMap()
{
    const double scale = design().scale;
    const Point corner{mapSize().x / 2 - HalfScreen * scale, mapSize().y / 2};
    _map->moveTo(corner.x, corner.y);
    const Value place = DataModel::cityState[DataModel::roleState["position"]]["position"];
    if (!place.isNull())
        moveMap(corner.x + (HalfScreen - place[0].toNumber()) * scale,
            corner.y + (ScreenHeight / 2 - place[1].toNumber()) * scale);
}

// As far as it still covers the screen.
void NationalWarPanel::moveMap(double x, double y)
{
    const double scale = design().scale;
    const double mostX = mapSize().x / 2 - HalfScreen * scale, mostY = mapSize().y / 2;
    _map->moveTo(std::max(std::min(x, mostX), -mostX), std::max(std::min(y, mostY), ScreenHeight * scale - mostY));
}

void NationalWarPanel::drag(const Touch& touch)
{
    if (touch.began() && !_finger)
        _finger = touch.finger;
    if (touch.finger != _finger)
        return;
    if (touch.moved())
        moveMap(_map->x() + touch.position.x - touch.previous.x, _map->y() + touch.position.y - touch.previous.y);
    else if (!touch.began())
        _finger.reset();
}

// --- What opens from it

void NationalWarPanel::cityHandler(const Value& city)
{
    const int type = city["cityType"].toInt();
    const auto request = make<NationalWarController>();
    if (type == Capital) {
        request->callback = whileAlive(this, [this](const Value& reply) { enterMainCity(reply["country"]["id"]); });
        request->getCountryData(city["country"]);
    } else if (type != Fortress && type != City) {
        return;
    } else if (DataModel::roleState["country"].truthy()) {
        request->callback = whileAlive(this, [this](const Value& reply) { enterNormalCity(reply["cityData"]); });
        request->getCityData(city["id"]);
    } else {
        stage().addMsgboxPanel("Join country can see it !", Box::Ok);
    }
}

void NationalWarPanel::enterMainCity(const Value& country)
{
    if (!country.isNull())
        put(make<MainCityView>(country));
}

void NationalWarPanel::enterNormalCity(const Value& city)
{
    if (!city.isNull())
        _city = put(make<NormalCityView>(city));
}

void NationalWarPanel::getWarfightinfo()
{
    const auto request = make<NationalWarController>();
    request->callback = whileAlive(this, [](const Value&) { tellNotBuilt(); });
    request->getLookAfter();
}

void NationalWarPanel::getWarjifeninfo()
{
    const auto request = make<NationalWarController>();
    request->callback = whileAlive(this, [](const Value&) { tellNotBuilt(); });
    request->getLookjifenAfter();
}

void NationalWarPanel::fightReportHandler()
{
    make<NationalWarController>()->getReport(whileAlive(this, [](const Value&) { tellNotBuilt(); }));
}

void NationalWarPanel::chatHandler()
{
    tellNotBuilt();
}
