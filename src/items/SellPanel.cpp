#include "items/SellPanel.h"

#include "core/BagController.h"
#include "core/BusyCards.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/EquipObject.h"
#include "core/records/ItemObject.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "items/BagPanel.h"
#include "toolkit/GameButton.h"
#include "toolkit/TouchArea.h"

#include <algorithm>

namespace {

// From the panel's origin, in design units.
constexpr Point GiveUpPlace{235, -330}, SellPlace{236, 287};

// From the middle of a row.
constexpr double BoxX = 225, TickX = 235;
constexpr Rectangle BesidePicture{-180, -49, 470, 98};

constexpr int Question = 10116; // text

bool isForSale(const Value& stack, std::string_view category)
{
    const Value item = DataModel::itemList[stack["id"]];
    if (!item["issell"].isSet() || stack["num"].toInt() <= 0)
        return false;
    if (category == "debris")
        return item["isDebris"].isSet();
    const std::string shownAs = item["showType"].text();
    return shownAs == category ? category != "other" || item["show"].isSet()
                               : category == "other" && shownAs.empty() && item["show"].isSet();
}

// The name of the kind in the server's command.
std::string kindOf(std::string_view category)
{
    return std::string(category == "card" || category == "equip" || category == "summon" ? category : "item");
}

} // namespace

SellPanel::SellPanel(int category)
    : PickerPanel({.title = "title_sell", .titleGround = "title_d", .rowHeight = 115, .width = 580, .height = 565}),
      _index(std::clamp(category, 0, static_cast<int>(BagPanel::bagTypeList.size()) - 1))
{
}

void SellPanel::build()
{
    PickerPanel::build();
    showWith({"sigil"}, [this] {
        _giveUp = PngBtn(GiveUpPlace.x, GiveUpPlace.y, "sigil_giveup_but", [this] { giveUp(); });
        PngBtn(SellPlace.x, SellPlace.y, "sigil_ok_but", [this] { askToSell(); });
        refreshChoice();
    });
}

std::vector<Value> SellPanel::records()
{
    const std::string_view category = BagPanel::bagTypeList[_index];
    std::vector<Value> candidates;
    const auto collect = [&](const Value& table, auto&& isFree) {
        candidates = table.items();
        std::erase_if(candidates, [&](const Value& owned) { return !isFree(owned); });
    };
    if (category == "card") {
        collect(DataModel::roleCardList, [busy = BusyCards()](const Value& hero) { return busy.isFree(hero); });
        sortRows(candidates, {{"sort_priority", SortBy::Number}, {"sell_price", SortBy::Number}});
    } else if (category == "equip") {
        collect(DataModel::roleEquipList,
            [](const Value& piece) { return !piece["use_flg"].truthy() && !piece.as<EquipObject>()->checkHasJewel(); });
        sortRows(candidates, {{"order", SortBy::Number}, {"equip_id", SortBy::TextDown}});
    } else if (category == "summon") {
        collect(DataModel::rolesummonlist,
            [](const Value& summon) { return !summon["summon_use_flg"].truthy() && !summon["lock"].truthy(); });
    } else if (category != "jewel") {
        collect(DataModel::roleItemList, [&](const Value& stack) { return isForSale(stack, category); });
        sortRows(
            candidates, {{"rare", SortBy::Number}, {"item_id", SortBy::TextDown}, {"sell_price", SortBy::TextDown}});
    }
    return candidates;
}

Ref<BaseView> SellPanel::row(int slot, const Value& owned)
{
    return make<SellView>(slot, owned, isChosen(owned), [this, owned] { toggle(owned); });
}

bool SellPanel::isChosen(const Value& owned) const
{
    return std::ranges::any_of(_sell_ids, [&](const Value& one) { return one["id"].same(owned["id"]); });
}

void SellPanel::toggle(const Value& owned)
{
    if (std::erase_if(_sell_ids, [&](const Value& one) { return one["id"].same(owned["id"]); }) == 0)
        _sell_ids.push_back(owned);
    refreshChoice();
}

void SellPanel::giveUp()
{
    _sell_ids.clear();
    refreshChoice();
}

// The player clears his choice before he leaves by the exit.
void SellPanel::refreshChoice()
{
    _exit->setVisible(_sell_ids.empty());
    if (_giveUp)
        _giveUp->setVisible(!_sell_ids.empty());
    _list->refresh();
}

void SellPanel::askToSell()
{
    if (_sell_ids.empty())
        return;
    double price = 0;
    Value ids = Value::list();
    for (const Value& owned : _sell_ids) {
        price += owned["sell_price"].toNumber();
        ids.push(owned["id"]);
    }
    const Value values = Value::object({{"count", ids.size()}, {"value", Value(price).text()}});
    stage().addMsgboxPanel(getText(Question, values), Box::YesNo, whileAlive(this, [this, ids] { sell(ids); }));
}

void SellPanel::sell(const Value& ids)
{
    const auto bag = make<BagController>();
    bag->callback = whileAlive(this, [this] { goToBagPanel(); });
    bag->groupSell(Value::object({{"item_ids", ids}, {"type", kindOf(BagPanel::bagTypeList[_index])}}));
}

void SellPanel::goToBagPanel() const
{
    hub().open("addBagPanel", _index);
}

// Only fragments tell more about themselves: a tap on any other item ticks it, too.
SellView::SellView(int dataIndex, const Value& config, bool isChosen, Action tapped)
    : BagRow(dataIndex, config,
        config.as<ItemObject>() && !DataModel::itemList[config["id"]]["isDebris"].isSet() ? OnTap::Nothing
                                                                                          : OnTap::Explains),
      _isChosen(isChosen), _tapped(std::move(tapped))
{
}

void SellView::build()
{
    BagRow::build();
    addDetail(config.as<ItemObject>() ? "x " + config["num"].text() : "Lv: " + config["level"].text());
    addPrice();
    putImage("chooseBlock", BoxX);
    if (_isChosen)
        putImage("hock", TickX);
    if (_onFrame == OnTap::Nothing)
        onTap(*this, _tapped);
    else // who looks at a thing doesn't sell it yet
        put(touchArea(BesidePicture.width, BesidePicture.height, _tapped), BesidePicture.x, BesidePicture.y);
}
