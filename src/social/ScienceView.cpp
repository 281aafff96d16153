#include "social/ScienceView.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/NationalWarController.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

enum Text { ReallyExchange = 10113, ReallyGive = 19144, Contribution = 19163 };

// From the middle of the screen's upper edge, in design units.
constexpr double TabsY = 130, TabX = 150, ShopGroundY = 480, ShopTop = 195;
enum Tab { Donate, Shop };
constexpr const char* TabLabels[] = {"tf_donate_", "tf_shop_"};

// The gifts, the smallest first.
struct Gift {
    int label; // text
    const char* picture;
    Point place;
};
constexpr Gift Gifts[] = {{19188, "icon_gold4", {-155, 330}}, {19189, "icon_gold3", {155, 330}},
    {19190, "icon_gold2", {-155, 640}}, {19191, "icon_gold1", {155, 640}}};

// From the middle of a gift's board.
constexpr Rectangle LabelBox{-110, -114, 220, 30}, PriceBox{-70, 76, 160, 32};

std::vector<Offer> offersNow()
{
    std::vector<Offer> offers;
    for (const Value& row : DataModel::nationalShop.items())
        if (OfferShop::isOnSale(row))
            offers.push_back({.row = row,
                .goods = row["Id"],
                .name = BagUtil::awardName(row["Id"]),
                .price = getText(Contribution) + ":" + row["cost"].text()});
    return offers;
}

}

void ScienceView::build()
{
    NationPage::build();
    _content = put(make<BaseSprite>());
    showTab(Donate);
}

void ScienceView::showTab(int tab)
{
    const auto content = make<BaseSprite>();
    std::exchange(_content, put(content))->dispose();
    content->putImage("title2", 0, TabsY);
    for (int i : {Donate, Shop}) {
        const std::string state = i == tab ? "down" : "up";
        const double x = i == Donate ? -TabX : TabX;
        content->putImage("longBtnBg_" + state, x, TabsY);
        content->PngBtn(x, TabsY, TabLabels[i] + state, [this, i] { showTab(i); });
    }
    if (tab == Donate)
        content->put(make<DonateView>(countryId));
    else
        content->put(make<NationalShopView>());
}

void DonateView::build()
{
    BaseSprite::build();
    for (int tier = 1; const auto& [label, picture, place] : Gifts) {
        const auto board = put(make<BaseSprite>(), place.x, place.y);
        board->putImage("icon_bg");
        board->put(make<QuadText>(getText(label), 24, White, LabelBox.width, LabelBox.height), LabelBox.x, LabelBox.y);
        board->PngBtn(0, -10, picture, [this, tier] { donateHandler(tier); });
        const std::string price = DataModel::notionalDonate[10000 + tier]["gold"].text();
        board->put(make<QuadText>(price, 26, White, PriceBox.width, PriceBox.height), PriceBox.x, PriceBox.y);
        ++tier;
    }
}

void DonateView::donateHandler(int tier)
{
    const int gift = 10000 + tier;
    const Value row = DataModel::notionalDonate[gift];
    const Value values = Value::object({{"gold", row["gold"].toInt()}, {"Integral", row["point"].toInt()}});
    stage().addMsgboxPanel(getText(ReallyGive, values), Box::YesNo,
        [gift, country = _countryId] { make<NationalWarController>()->goldDonate(gift, country); });
}

void NationalShopView::build()
{
    BaseSprite::build();
    putImage("nationalwar_bg", 0, ShopGroundY);
    const auto shop = make<OfferShop>(OfferShop::Look{.pitch = 100, .rowsOnPage = 0, .height = 575});
    shop->offers = [offers = offersNow()] { return offers; };
    shop->question = [](const Offer&) { return getText(ReallyExchange); };
    shop->askCount = [](const Offer& offer) { return make<NationalShopInputPanel>(offer); };
    shop->closesFirst = true;
    shop->buy = [](const Offer& offer, int count) {
        const auto order = make<NationalWarController>();
        order->buyItem(offer.row["id"], count);
        return order;
    };
    put(shop, 0, ShopTop);
    shop->refresh();
}
