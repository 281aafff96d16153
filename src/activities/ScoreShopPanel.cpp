#include "activities/ScoreShopPanel.h"

#include "activities/ShopController.h"
#include "core/DataModel.h"
#include "core/TextTransformUtils.h"

#include <algorithm>

namespace {

enum Text { Points = 17058, Price = 10119, Left = 10120 };

// From the panel's origin, in design units.
constexpr double TabsX = -80;
constexpr Rectangle LabelBox{152, -286, 80, 30}, ScoreBox{234, -286, 80, 30}; // beside the tabs

// From the middle of a row.
constexpr Rectangle LeftBox{40, 5, 120, 34}, CountBox{-250, 6, 46, 34};
constexpr double FontSize = 26;

}

void ScoreShopPanel::build()
{
    MarketPanel::build();
    put(make<QuadText>(getText(Points), 24, White, LabelBox.width, LabelBox.height, "left"), LabelBox.x, LabelBox.y);
    _score = put(make<QuadText>("0", 24, White, ScoreBox.width, ScoreBox.height, "left"), ScoreBox.x, ScoreBox.y);
    _tabs->choose(0);
}

double ScoreShopPanel::tabsX() const
{
    return TabsX;
}

OfferShop::RowMaker ScoreShopPanel::row() const
{
    return OfferShop::rowsOf<ScoreShopView>();
}

// The first tab holds the goods of type 3, the last one those of type 1.
std::vector<Offer> ScoreShopPanel::offersOf(int tab)
{
    _score->setText(std::to_string(score));
    std::vector<Offer> offers;
    for (const Value& row : DataModel::scoreShopList.items())
        if (row["itemType"].toInt() == 3 - tab)
            offers.push_back({.row = row,
                .goods = row["toId"].toInt() != 0 ? row["toId"] : Value(),
                .name = row["name"].text(),
                .price = getText(Price, Value::object({{"value", row["cost"]}})),
                .button = "btn_buy_c",
                .picture = row["className"].text(),
                .rarity = row["rare"].text()});
    return offers;
}

Ref<BaseController> ScoreShopPanel::buy(const Offer& offer, int)
{
    const auto order = make<ShopController>();
    order->callback = whileAlive(this, [this](const Value&) { _list->curPageIndex = 0; });
    order->scoreShoping(offer.row["id"]);
    return order;
}

void ScoreShopView::build()
{
    OfferView::build();
    const int left = std::max(0, offer.row["total"].toInt() - ScoreShopPanel::shopInfo[offer.row["id"]][0].toInt());
    addShadowedText(LeftBox, getText(::Left, Value::object({{"num", left}})), FontSize);
    addShadowedText(CountBox, offer.row["count"].text(), FontSize, White, "right");
}
