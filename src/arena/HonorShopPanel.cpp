#include "arena/HonorShopPanel.h"

#include "arena/ArenaController.h"
#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int ReallyExchange = 10113; // text

// From the panel's origin, in design units.
constexpr Point HonourPlate{60, -330}, HonourIcon{5, -330}, HonourText{30, -348};
constexpr double ShopTop = -285;

}

void HonorShopPanel::build()
{
    ListPanel::build();
    putImage("title_f", HonourPlate.x, HonourPlate.y);
    addHeader({.title = "title_honorshop", .plate = "title_c", .frame = "", .leave = [] {
                   make<ArenaController>()->getList();
               }});
    putImage("honor", HonourIcon.x, HonourIcon.y);
    _honour = put(make<QuadText>("", 26, White, 200, 36, "left"), HonourText.x, HonourText.y);

    const auto shop = make<OfferShop>(OfferShop::Look{});
    shop->offers = [] { return OfferShop::offersOf(DataModel::gloryShop.items(), "honor"); };
    shop->question = [](const Offer&) { return getText(ReallyExchange); };
    shop->buy = [this](const Offer& offer, int) { return buy(offer); };
    put(shop, 0, ShopTop);
    shop->refresh();
    _list = shop->list;
    setHonorText();
}

void HonorShopPanel::setHonorText()
{
    _honour->setText(std::to_string(DataModel::userObject->honor) + "/" + DataModel::setting("MaxHonor").text());
}

Ref<BaseController> HonorShopPanel::buy(const Offer& offer)
{
    const auto controller = make<ArenaController>();
    controller->getEquipArena(offer.row["id"]);
    controller->callback = whileAlive(this, [this](const Value&) { setHonorText(); });
    return controller;
}
