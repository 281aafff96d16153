#include "activities/MarketPanel.h"

namespace {

// From the panel's origin, in design units.
constexpr double TabsY = -271;
constexpr double ShopTop = -236, ArrowX = 304, ArrowY = 45;

}

void MarketPanel::build()
{
    ListPanel::build();
    addTitleBar("title_shop", strip());
    _shop = make<OfferShop>(
        OfferShop::Look{.rowsOnPage = 5, .height = 565, .left = "shop_num", .footer = {150, -660}}, row());
    _shop->offers = [this] { return offersOf(_tabs->current()); };
    _shop->buy = [this](const Offer& offer, int count) { return buy(offer, count); };
    put(_shop, 0, ShopTop);
    _list = _shop->list;
    addArrows(ArrowX, ArrowY);
    _tabs = put(make<MarkedTabs>(tabs(), [this](int) { showTab(); }), tabsX(), TabsY);
}

void MarketPanel::dataChanged(std::string_view what)
{
    if (what == "market")
        _shop->refresh();
}

// Another tab begins on its first page.
void MarketPanel::showTab()
{
    _shop->closeDialog();
    _list->curPageIndex = 0;
    _shop->refresh();
}

void MarketPanel::hideNotify()
{
    _shop->closeDialog();
    ListPanel::hideNotify();
}
