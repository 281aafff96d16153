#include "items/DecompositionPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/EquipObject.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "items/DecompositionController.h"
#include "items/OwnedThing.h"
#include "toolkit/GameButton.h"
#include "toolkit/PlayOnce.h"
#include "toolkit/QuadText.h"

#include <algorithm>
#include <numbers>

namespace {

// From the panel's origin, in design units.
constexpr Point HeadingPlace{-55, -258}, IronPlace{10, -276};
constexpr double IronWidth = 120, IronHeight = 36, IronSize = 28;
constexpr double SlotsTop = -268, SlotWidth = 400, SlotHeight = 100;
constexpr int SlotsInLine = 2;
constexpr Point FillPlace{-130, 130}, BreakPlace{130, 130}, ShopPlace{0, 235};

constexpr double ClipRate = 20;
constexpr double SparkWay = 120, SparkRise = 50; // from a slot towards the middle of all
constexpr double SparkAngles[DecompositionPanel::Slots] = {27, 153, 0, 180, -28, 207}; // degrees

constexpr int AlwaysLeftAlone = 10; // pieces up to this level are only broken by hand

enum Text { Received = 10018, ReallyBreak = 19135, NothingToAdd = 19136, Iron = 19137 };

Point placeOf(int slot)
{
    return {SlotWidth * (slot % SlotsInLine - 0.5), SlotsTop + SlotHeight * (slot / SlotsInLine + 0.5)};
}

// Where the sparks of a slot fly, and in which direction.
DecompositionPanel::Way wayToMiddle(int slot)
{
    const Point place = placeOf(slot);
    const bool isLeft = slot % SlotsInLine == 0;
    return {
        {place.x + (isLeft ? SparkWay : -SparkWay), place.y + SparkRise * (1 - slot / SlotsInLine)}, SparkAngles[slot]};
}

}

bool DecompositionPanel::isChosen(const Value& ownedPiece)
{
    return std::ranges::find(equips, ownedPiece.toInt()) != equips.end();
}

void DecompositionPanel::takeOut(const Value& ownedPiece)
{
    std::ranges::replace(equips, ownedPiece.toInt(), 0);
}

void DecompositionPanel::build()
{
    BasePanel::build();
    showWith({"decomposition"}, [this] { show(); });
}

void DecompositionPanel::show()
{
    addHeader({.title = "title_decomposition", .leadsTo = "addActivePanel"});
    putImage("title_curIron", HeadingPlace.x, HeadingPlace.y);
    _iron = put(make<QuadText>("", IronSize, White, IronWidth, IronHeight, "left"), IronPlace.x, IronPlace.y);
    _slots
        = put(make<CustomizeChooser>(rowsOf<DecompositionItemView>(), SlotWidth, SlotHeight, SlotsInLine), 0, SlotsTop);
    setPngBtn(FillPlace.x, FillPlace.y, "btn_oneKeyAdd_a", [this] { addBest(); });
    setPngBtn(BreakPlace.x, BreakPlace.y, "btn_decomposition_a", [this] { ask(ReallyBreak); });
    PngBtn(ShopPlace.x, ShopPlace.y, "ironShop", [] { make<DecompositionController>()->enterShop(); });
    refreshData();
}

void DecompositionPanel::refreshData()
{
    std::vector<Value> slots;
    for (int i = 0; i < Slots; ++i)
        slots.push_back(Value::object({{"index", i}, {"data", DataModel::roleEquipList[equips[i]]}}));
    _slots->setData(std::move(slots));
    _iron->setText(std::to_string(DecompositionController::iron()));
}

// The least valuable ones of those that are worth the trouble. No jewel goes with them unseen.
void DecompositionPanel::addBest()
{
    std::vector<Value> pieces = DataModel::roleEquipList.items();
    std::erase_if(pieces, [](const Value& piece) {
        return piece["role_card_id"].toInt() != 0 || piece["level"].toInt() <= AlwaysLeftAlone
            || piece.as<EquipObject>()->checkHasJewel();
    });
    if (pieces.empty()) {
        ask(NothingToAdd);
        return;
    }
    sortRows(pieces, {{"rare", SortBy::Number}, {"stage", SortBy::Number}, {"level", SortBy::Number}});
    equips.fill(0);
    for (std::size_t i = 0; i < std::min(pieces.size(), equips.size()); ++i)
        equips[i] = pieces[i]["id"].toInt();
    refreshData();
}

void DecompositionPanel::ask(int question)
{
    stage().addMsgboxPanel(getText(question), Box::YesNo, whileAlive(this, [this] { decompose(); }));
}

// The slots are empty from the reply on; the pictures of the pieces stay until the effect has ended.
void DecompositionPanel::decompose()
{
    Value pieces = Value::list();
    _breaking.clear();
    for (int i = 0; i < Slots; ++i)
        if (!DataModel::roleEquipList[equips[i]].isNull()) {
            pieces.push(equips[i]);
            _breaking.push_back(i);
        }
    if (pieces.empty())
        return;
    const auto controller = make<DecompositionController>();
    controller->callback = whileAlive(this, [this](const Value& reply) {
        equips.fill(0);
        _gain = reply["count"].toInt();
        _shield.lay(*this);
        play(
            "xiaoguo1",
            [](int slot) {
                return Way{placeOf(slot), 0};
            },
            [this] { play("xiaoguo2", wayToMiddle, [this] { tellGain(); }); });
    });
    controller->decomposition(pieces);
}

// Plays a clip at every slot whose piece falls apart.
void DecompositionPanel::play(const char* clip, Way (*wayOf)(int slot), const Action& then)
{
    _clips = static_cast<int>(_breaking.size());
    for (const int slot : _breaking) {
        const auto [place, degrees] = wayOf(slot);
        const auto shown = put(make<BaseSprite>(), place.x, place.y);
        shown->setRotation(degrees * std::numbers::pi / 180);
        playOnce(*shown, clip, ClipRate, {}, [this, shown = shown.get(), then] {
            shown->dispose();
            if (--_clips == 0)
                then();
        });
    }
}

void DecompositionPanel::tellGain()
{
    _shield.lift();
    refreshData();
    stage().addMsgboxPanel(getText(Received) + ":" + getText(Iron) + "X" + std::to_string(_gain), Box::Ok);
}

void DecompositionItemView::build()
{
    BaseView::build();
    const Value piece = config["data"];
    const auto frame
        = piece.isNull() ? setFrame("decomposition_plus", 0, 0, "fg", false) : put(ownedFrame(piece, OnTap::Nothing));
    onTap(*frame, [slot = config["index"]] { hub().open("addDecEquipAllPanel", slot); });
}
