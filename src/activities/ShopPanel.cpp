#include "activities/ShopPanel.h"

#include "activities/ShopController.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"

#include <algorithm>
#include <cstdint>

namespace {

constexpr std::string_view kinds[] = {"equip", "item", "box", "jewel"}; // of goods, by their tabs

enum Text { NeedsVip = 10122, WrongCount = 17100 };
constexpr const char* OneVipPack = "VIP礼包只能买一个";

constexpr int RefineStones = 89001; // the offer that has a limit of its own

bool isExchange(const Value& row)
{
    return row["method"].text() == "item";
}

std::string priceOf(const Value& row)
{
    if (isExchange(row))
        return DataModel::itemList[row["changeItem"]]["name"].text() + " * " + row["changeNum"].text();
    return row["cost"].text();
}

// The VIP level allows some things only a few times a day.
int leftOf(const Value& row)
{
    if (row["isVip"].toInt() != 1)
        return -1;
    if (ShopView::allExchange.isNull())
        return 0;
    const Value vip = DataModel::vipList[DataModel::userObject->vip()];
    const int limit = vip[row["id"].toInt() == RefineStones ? "refineMax" : "jewelMax"].toInt();
    return std::max(0, limit - ShopView::allExchange[row["id"]].toInt());
}

// Tells why this player can't have so many.
bool isRefused(const Value& row, int count)
{
    if (row["needVip"].toInt() > DataModel::userObject->vip()) {
        stage().addMsgboxPanel(getText(NeedsVip, Value::object({{"value", row["needVip"]}})), Box::OkOrRecharge);
        return true;
    }
    if (count > 1 && row["name"].text().starts_with("VIP")) {
        stage().addMsgboxPanel(OneVipPack, Box::Ok);
        return true;
    }
    return false;
}

}

void ShopPanel::build()
{
    MarketPanel::build();
    _shop->askCount = [](const Offer& offer) { return make<ShopInputPanel>(offer); };
    _shop->closesFirst = true;
    const auto* kind = std::ranges::find(kinds, _firstKind);
    _tabs->choose(kind == std::end(kinds) ? 0 : static_cast<int>(kind - kinds));
}

void ShopPanel::dataChanged(std::string_view what)
{
    MarketPanel::dataChanged(what);
    if (what == "day")
        make<ShopController>()->initItemShop({});
}

OfferShop::RowMaker ShopPanel::row() const
{
    return OfferShop::rowsOf<ShopView>();
}

std::vector<Offer> ShopPanel::offersOf(int tab)
{
    std::vector<Value> rows = DataModel::shopList.items();
    std::erase_if(rows, [tab](const Value& row) { return row["itemType"].text() != kinds[tab]; });
    sortRows(rows, {{"sequence", SortBy::NumberDown}});
    std::vector<Offer> offers;
    for (const Value& row : rows) {
        const std::string icon = row["icon"].text();
        offers.push_back({.row = row,
            .goods = row["toId"],
            .name = row["name"].text(),
            .price = priceOf(row),
            .icon = icon.empty() ? "com_gold" : icon,
            .left = leftOf(row),
            .button = isExchange(row) ? "btn_exchange_c" : "btn_buy_c"});
    }
    return offers;
}

Ref<BaseController> ShopPanel::buy(const Offer& offer, int count)
{
    if (isRefused(offer.row, count))
        return nullptr;
    const auto order = make<ShopController>();
    order->start(offer.row["id"], count);
    return order;
}

int ShopInputPanel::refusal(double count) const
{
    return count >= 1 && count <= INT32_MAX ? 0 : WrongCount;
}
