#include "growth/ResolveSyntheticPanel.h"

#include "core/BagController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "growth/SoulRow.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>
#include <utility>

namespace {

// From the panel's origin, in design units.
constexpr Point SoulsPlace{0, -305};
constexpr Point CoinPlace{-35, 122}, PricePlace{-12, 107};
constexpr double PriceWidth = 160, PriceHeight = 30, PriceSize = 26;
constexpr Point MergePlace{0, 180}, WearPlace{-130, 262}, DissolvePlace{130, 262};

constexpr double PlaceWidth = 170, PlaceHeight = 150;
const std::vector<Point> fivePlaces{{-84, 77}, {86, 77}, {-139, 225}, {136, 225}, {2, 340}};

constexpr int FewestSouls = 2;
constexpr int SoulsOnPage = 20;
constexpr int MostOfAKind = 999; // to choose from: each has a row

enum Text { SilverMissing = 10010, Received = 10021, SoulsMissing = 18089, Question = 18090 };

int priceOfMerging()
{
    int price = 0;
    DataModel::SoulSynthesis.each([&](std::string_view, const Value& row) {
        if (row["quality"].toInt() == ResolveSyntheticPanel::ranks()
            && row["probability"].toInt() == ResolveSyntheticPanel::placedSouls())
            price = row["cost"].toInt();
    });
    return price;
}

std::string priceText(int price)
{
    constexpr int Thousand = 1000, Million = 1000000;
    if (price >= 10 * Million)
        return Value(price / double(Million)).text() + "M";
    if (price >= 10 * Thousand)
        return Value(price / double(Thousand)).text() + "K";
    return std::to_string(price) + " ";
}

} // namespace

void ResolveSyntheticPanel::openEmpty()
{
    SouArr = {};
    hub().open("resolveSynthetic");
}

int ResolveSyntheticPanel::placedSouls()
{
    return static_cast<int>(std::ranges::count_if(SouArr, &Value::truthy));
}

int ResolveSyntheticPanel::ranks()
{
    const auto placed = std::ranges::find_if(SouArr, &Value::truthy);
    return placed == SouArr.end() ? 0 : DataModel::soulList[*placed]["rank"].toInt();
}

void ResolveSyntheticPanel::build()
{
    BasePanel::build();
    addHeader({.title = "titile_soul", .help = "resolveNinja", .leadsTo = "addMainPanel"});
    showWith({"resolve"}, [this] { show(); });
}

void ResolveSyntheticPanel::show()
{
    for (const Point& place : fivePlaces)
        putImage("blood_bg", SoulsPlace.x + place.x, SoulsPlace.y + place.y);
    _places = make<CustomizeChooser>(rowsOf<ResolveSyntheticView>(), PlaceWidth, PlaceHeight, 2);
    _places->places = fivePlaces;
    put(_places, SoulsPlace.x, SoulsPlace.y);

    putImage("com_coin", CoinPlace.x, CoinPlace.y);
    _price = put(make<QuadText>("", PriceSize, White, PriceWidth, PriceHeight, "left"), PricePlace.x, PricePlace.y);
    setBtn(MergePlace.x, MergePlace.y, "btn_sure_hc", [this] { askToMerge(); });
    setBtn(WearPlace.x, WearPlace.y, "btn_putonSoul", [] { hub().open("ninjaNewSoul"); });
    setBtn(DissolvePlace.x, DissolvePlace.y, "btn_splitnewNinja", [] { hub().open("addResolveNewNinjaPanel"); });
    for (Value& soul : SouArr) // some may have merged, though the reply got lost
        if (std::ranges::count_if(SouArr, [&](const Value& other) { return other.same(soul); })
            > DataModel::roleSoulList[soul].toInt())
            soul = {};
    refreshSynthetic();
}

void ResolveSyntheticPanel::refreshSynthetic()
{
    std::vector<Value> places;
    for (std::size_t place = 0; place < SouArr.size(); ++place)
        places.push_back(Value::object({{"index", place}, {"info", SouArr[place]}}));
    _places->setData(std::move(places));
    _price->setText(priceText(priceOfMerging()));
}

void ResolveSyntheticPanel::askToMerge()
{
    if (placedSouls() < FewestSouls) {
        stage().addMsgboxPanel(getText(SoulsMissing), Box::Ok);
        return;
    }
    const int price = priceOfMerging();
    if (!covers(DataModel::userObject->gold(), price)) {
        stage().addMsgboxPanel(getText(SilverMissing), Box::Ok);
        return;
    }
    Value souls = Value::list();
    for (const Value& soul : SouArr)
        if (soul.truthy())
            souls.push(soul);
    stage().addMsgboxPanel(getText(Question, Value::object({{"cost", priceText(price)}})), Box::YesNo,
        whileAlive(this, [this, fields = Value::object({{"soul_id", souls}, {"rank", ranks()}})] { merge(fields); }));
}

void ResolveSyntheticPanel::merge(const Value& fields)
{
    const auto bag = make<BagController>();
    bag->callback
        = [show = whileAlive(this, [this](const Value& reply) { resolvecallback(reply); })](const Value& reply) {
              SouArr = {}; // they are gone, whoever watches
              show(reply);
          };
    bag->resolve(fields);
}

void ResolveSyntheticPanel::resolvecallback(const Value& reply)
{
    _shield.lay(*this);
    _places->melt([this, soul = DataModel::soulList[reply["soul_id"]]] {
        _shield.lift();
        refreshSynthetic();
        stage().addMsgboxPanel(getText(Received) + ": " + soul["name"].text() + "\n" + soulRanges(soul, "\n"), Box::Ok);
    });
}

void ResolveSyntheticView::build()
{
    BaseView::build();
    const auto area = putImage("soul_frame_fg");
    area->onTouch([this](const Touch& touch) {
        if (touch.began())
            hub().open("addResSyntheticChoose", config["index"]);
    });
    if (const Value soul = config["info"]; soul.truthy())
        addChildAt(Ref<Image>(putImage(DataModel::soulList[soul]["className"].text())), 0);
}

ResSyntheticChoosePanel::ResSyntheticChoosePanel(int place)
    : PickerPanel({.title = "titile_soul",
        .rowHeight = SoulRow::Height,
        .rowsOnPage = SoulsOnPage,
        .isBatched = true,
        .leadsTo = "resolveSynthetic"}),
      _place(std::clamp(place, 0, static_cast<int>(ResolveSyntheticPanel::SouArr.size()) - 1))
{
}

// Keeps the pictures of the screen to which it leads back.
void ResSyntheticChoosePanel::build()
{
    PickerPanel::build();
    showWith({"resolve"}, [] {});
}

std::vector<Value> ResSyntheticChoosePanel::records()
{
    std::vector<Value> souls;
    DataModel::roleSoulList.each([&](std::string_view id, const Value& count) {
        const Value soul = DataModel::soulList[id];
        const auto placed = std::ranges::count_if(
            ResolveSyntheticPanel::SouArr, [&](const Value& other) { return other.same(soul["id"]); });
        if (soul.isNull() || !fits(soul))
            return;
        for (auto left = std::min(count.toInt(), MostOfAKind) - placed; left > 0; --left)
            souls.push_back(soulRecord(soul));
    });
    sortRows(souls, {{"rare", SortBy::NumberDown}});
    return souls;
}

// The only soul placed may give way to one of another rank.
bool ResSyntheticChoosePanel::fits(const Value& soul) const
{
    const int others = ResolveSyntheticPanel::placedSouls() - (ResolveSyntheticPanel::SouArr[_place].truthy() ? 1 : 0);
    return others == 0 || soul["rank"].toInt() == ResolveSyntheticPanel::ranks();
}

Ref<BaseView> ResSyntheticChoosePanel::row(int slot, const Value& record)
{
    return make<SoulRow>(slot, record, [this, soul = record["id"]] {
        if (!std::exchange(_isPicked, true)) // the rows can still be tapped while they slide away
            ResolveSyntheticPanel::SouArr[_place] = soul;
        leave();
    });
}
