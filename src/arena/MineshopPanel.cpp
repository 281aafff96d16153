#include "arena/MineshopPanel.h"

#include "arena/MineController.h"

namespace {

constexpr int TooFewSlips = 18085; // text
constexpr int MostInFull = 99'999;

}

MineshopPanel::MineshopPanel(const Value& shop, MineMode& mode)
    : StockShopPanel({.money = MineMode::OreSlips,
                         .tooLittle = TooFewSlips,
                         .set = "mine",
                         .exit = mode.hub,
                         .title = "mine_shop",
                         .balance = "mine_wen",
                         .renewal = "mine_ju",
                         .refresh = "mine_refresh",
                         .left = "mine_num",
                         .soldOut = "mine_shou",
                         .icon = "gold",
                         .mostInFull = MostInFull},
        shop),
      _mode(mode)
{
}

void MineshopPanel::show()
{
    StockShopPanel::show();
    _shop->askCount = [](Offer offer) {
        offer.name = offer.row["name"].text();
        return make<OfferInputPanel>(offer);
    };
}

Ref<BaseController> MineshopPanel::order(const Offer& offer, int count)
{
    const auto controller = make<BaseMineController>(_mode);
    controller->getitem(offer.row, count);
    return controller;
}

void MineshopPanel::enter()
{
    make<BaseMineController>(_mode)->getmineshop();
}
