#include "growth/NinjaNewSoulPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/display/Image.h"
#include "growth/ResolveSyntheticPanel.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/RareHandler.h"

#include <algorithm>

namespace {

// From the panel's origin, in design units.
constexpr Point PortraitPlace{0, -245};
constexpr double ElementHeight = -165;
constexpr Point SoulsPlace{0, -145};
constexpr Point MergePlace{-130, 262}, DissolvePlace{130, 262};

struct Element {
    const char* type;
    const char* button;
    double x;
};
constexpr Element elements[] = {
    {"fire", "btn_fire", -236},
    {"water", "btn_water", -118},
    {"wind", "btn_wind", 0},
    {"thunder", "btn_thunder", 118},
    {"earth", "btn_soil", 236},
};

constexpr int Places = 6;
constexpr double PlaceWidth = 130, PlaceHeight = 120;
// The middle pair stands a little wider apart.
const std::vector<Point> ring{{-65, 60}, {65, 60}, {-90, 180}, {90, 180}, {-65, 300}, {65, 300}};

// From the middle of a place. The first value stands level with it, each further one above.
constexpr Point PlatePlace{118, -16};
constexpr double PlateStretch = 1.25; // for "Magic defence:49"
constexpr double ValueWidth = 118, ValueHeight = 20, ValueSize = 16;

} // namespace

void NinjaNewSoulPanel::build()
{
    BasePanel::build();
    addHeader({.title = "titile_soul", .help = "resolveNinja", .leadsTo = "addMainPanel"});
    showWith({"resolve"}, [this] { show(); });
}

void NinjaNewSoulPanel::show()
{
    put(heroFrame(DataModel::roleCardList[_hero], HeroFrame::Large, OnTap::Nothing), PortraitPlace.x, PortraitPlace.y)
        ->onTouch([](const Touch& touch) {
            if (touch.began())
                hub().open("addResolveHeroChoosePanel");
        });
    for (const Element& element : elements)
        setBtn(element.x, ElementHeight, element.button, [this, type = element.type] { choose(type); });
    _mark = putImage("pill_choose");
    _mark->setTouchable(false);
    _places = make<CustomizeChooser>(rowsOf<ResoView>(), PlaceWidth, PlaceHeight, 2);
    _places->places = ring;
    put(_places, SoulsPlace.x, SoulsPlace.y);
    choose(ResoView::type);

    setBtn(MergePlace.x, MergePlace.y, "btn_reslve", [] { ResolveSyntheticPanel::openEmpty(); });
    setBtn(DissolvePlace.x, DissolvePlace.y, "btn_splitnewNinja", [] { hub().open("addResolveNewNinjaPanel"); });
}

void NinjaNewSoulPanel::choose(const std::string& element)
{
    ResoView::type = element;
    const auto chosen = std::ranges::find(elements, element, &Element::type);
    _mark->moveTo(0, 0);
    relocate(*_mark, chosen->x, ElementHeight);

    const Value souls = DataModel::roleSoulInfoList[_hero][element];
    std::vector<Value> places;
    for (int place = 0; place < Places; ++place)
        places.push_back(Value::object({{"hero", _hero}, {"index", place}, {"info", souls[place]}}));
    _places->setData(std::move(places));
}

void ResoView::build()
{
    BaseView::build();
    putImage("blood_bg")->onTouch([this](const Touch& touch) {
        if (touch.began())
            hub().open("addSoulChoose", Value::object({{"hero", config["hero"]}, {"place", config["index"]}}));
    });
    const Value soul = config["info"];
    if (soul["id"].truthy()) {
        putImage(DataModel::soulList[soul["id"]]["className"].text())->setTouchable(false);
        showValues(soul);
    }
    putImage("soul_frame_fg")->setTouchable(false);
}

void ResoView::showValues(const Value& soul)
{
    const bool isLeft = config["index"].toInt() % 2 == 0;
    const double middle = isLeft ? -PlatePlace.x : PlatePlace.x;
    const auto plate = putImage("tititle_moji", middle, PlatePlace.y);
    plate->setScaleX(plate->scaleX() * PlateStretch);
    plate->setTouchable(false);
    double top = -ValueHeight / 2;
    soul.each([&](std::string_view attribute, const Value& value) {
        if (attribute == "id")
            return;
        addListText(ValueWidth, ValueHeight, middle - ValueWidth / 2, top,
            RareHandler::getAtuName(attribute) + value.text(), ValueSize);
        top -= ValueHeight;
    });
}
