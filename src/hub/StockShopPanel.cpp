#include "hub/StockShopPanel.h"

#include "core/BaseController.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"

#include <algorithm>

namespace {

// From the panel's origin, in design units.
constexpr Point RefreshPlace{150, -278};
constexpr Point RenewalPlate{-140, -278}, RenewalLabel{-205, -278}, RenewalText{-120, -294};
constexpr Point MoneyPlate{60, -330}, MoneyLabel{0, -330}, MoneyText{65, -348};
constexpr double ShopTop = -240;
constexpr double TextWidth = 130, TextHeight = 32, RenewalSize = 23, MoneySize = 28;

constexpr int MostAfterPurchase = 1000000, ShortUnit = 10000;

enum Text { TenThousands = 10181, Exchanged = 18067, SoldOut = 18086, EveryDay = 18088 };

bool tell(int text)
{
    stage().addMsgboxPanel(getText(text), Box::Ok);
    return true;
}

}

StockShopPanel::StockShopPanel(Look look, const Value& shop)
    : ListPanel(0, 488), _look(std::move(look)), _offers(shop["config"]),
      _taken(shop["allExchange"].isObject() ? shop["allExchange"].copy() : Value::object()),
      _mostInFull(_look.mostInFull)
{
}

void StockShopPanel::build()
{
    ListPanel::build();
    showWith({_look.set}, [this] { show(); });
}

void StockShopPanel::show()
{
    addPlates();
    _shop = make<OfferShop>(OfferShop::Look{.pitch = 130,
        .rowsOnPage = 0,
        .height = 500,
        .ground = "Achieve_bg",
        .left = _look.left,
        .soldOut = _look.soldOut});
    _shop->offers = [this] { return offers(); };
    _shop->refuse = [this](const Offer& offer) { return refuse(offer); };
    _shop->buy = [this](const Offer& offer, int count) {
        const auto controller = order(offer, count);
        controller->callback
            = whileAlive(this, [this, offer, count](const Value& reply) { take(offer, count, reply); });
        controller->on(GameEvent::ConnectionError, whileAlive(this, [this] { enter(); }));
        return controller;
    };
    put(_shop, 0, ShopTop);
    _shop->refresh();
    _list = _shop->list;
}

void StockShopPanel::addPlates()
{
    putImage("title_f", MoneyPlate.x, MoneyPlate.y);
    addHeader({.title = _look.title, .frame = "", .leadsTo = _look.exit});
    putImage(_look.balance, MoneyLabel.x, MoneyLabel.y);
    _money = put(make<QuadText>("", MoneySize, White, TextWidth, TextHeight, "left"), MoneyText.x, MoneyText.y);
    showMoney();
    putImage("title_f", RenewalPlate.x, RenewalPlate.y);
    putImage(_look.renewal, RenewalLabel.x, RenewalLabel.y);
    put(make<QuadText>(getText(EveryDay), RenewalSize, White, TextWidth, TextHeight, "left"), RenewalText.x,
        RenewalText.y);
    PngBtn(RefreshPlace.x, RefreshPlace.y, _look.refresh, [this] { askForNewGoods(); });
}

std::vector<Offer> StockShopPanel::offers() const
{
    std::vector<Offer> offers;
    _offers.each([&](std::string_view, const Value& row) {
        Offer offer{.row = row,
            .goods = row["Id"],
            .name = row["name"].text() + " * " + row["sequence"].text(),
            .price = row["cost"].text(),
            .icon = _look.icon};
        offer.left = std::max(0, row["max"].toInt() - _taken[row["Id"]].toInt());
        offer.picture = row["className"].text();
        offer.rarity = DataModel::itemList[row["Id"]]["rare"].text();
        offers.push_back(std::move(offer));
    });
    return offers;
}

bool StockShopPanel::refuse(const Offer& offer) const
{
    if (offer.left <= 0)
        return tell(SoldOut);
    return money() < offer.row["cost"].toInt() && tell(_look.tooLittle);
}

// Not every server counts what the player has taken.
void StockShopPanel::take(const Offer& offer, int count, const Value& reply)
{
    const bool hasGoods = !reply["award"].empty();
    if (reply["allExchange"].isObject())
        _taken = reply["allExchange"].copy();
    else if (hasGoods)
        _taken.set(offer.goods.text(), _taken[offer.goods].toInt() + count);
    if (!hasGoods)
        return;
    _mostInFull = MostAfterPurchase;
    showMoney();
    tell(Exchanged);
}

void StockShopPanel::sellNewGoods(Purchase purchase)
{
    const auto bought = [this] {
        _taken = Value::object();
        _shop->list->flush();
        _shop->refresh();
    };
    askToBuy(purchase, whileAlive(this, bought), whileAlive(this, [this] { enter(); }));
}

int StockShopPanel::money() const
{
    return DataModel::roleItemList[_look.money]["num"].toInt();
}

void StockShopPanel::dataChanged(std::string_view what)
{
    if (what == "roleItemList")
        showMoney();
    if (what == "day")
        enter();
}

void StockShopPanel::showMoney()
{
    const int amount = money();
    _money->setText(
        amount > _mostInFull ? std::to_string(amount / ShortUnit) + getText(TenThousands) : std::to_string(amount));
}
