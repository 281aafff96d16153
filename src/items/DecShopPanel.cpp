#include "items/DecShopPanel.h"

#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "items/DecompositionController.h"

namespace {

enum Text { NotOpen = 10000, ReallyExchange = 19131, TooLittleIron = 19132 };

}

DecShopPanel::DecShopPanel(const Value& shop)
    : StockShopPanel({.money = DecompositionController::Iron,
                         .tooLittle = TooLittleIron,
                         .set = "decomposition",
                         .exit = "addDecompositionPanel",
                         .title = "title_ironShop",
                         .balance = "title_curIron",
                         .renewal = "dec_nextRefreshTime",
                         .refresh = "dec_refresh",
                         .left = "dec_num",
                         .soldOut = "dec_shou",
                         .icon = "decomposition_stone"},
        shop)
{
}

void DecShopPanel::show()
{
    StockShopPanel::show();
    _shop->question = [](const Offer& offer) {
        return getText(ReallyExchange, Value::object({{"cost", offer.price}}));
    };
}

Ref<BaseController> DecShopPanel::order(const Offer& offer, int)
{
    const auto controller = make<DecompositionController>();
    controller->buyItem(offer.row["id"], offer.row["cost"].toInt());
    return controller;
}

void DecShopPanel::enter()
{
    make<DecompositionController>()->enterShop();
}

// The server says first whether there can be new goods now.
void DecShopPanel::askForNewGoods()
{
    const auto controller = make<DecompositionController>();
    controller->callback = whileAlive(this, [this](const Value& reply) {
        if (reply["ifCanRefresh"].isSet())
            sellNewGoods(Purchase::IronGoods);
        else
            stage().addMsgboxPanel(getText(NotOpen), Box::Ok);
    });
    controller->ifCanRefresh();
}
