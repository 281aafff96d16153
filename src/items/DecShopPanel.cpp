#include "items/DecShopPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "hub/PurchaseQuestion.h"
#include "items/DecompositionController.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

// From the panel's origin, in design units.
constexpr Point TitlePlace{-180, -330}, ExitPlace{250, -330}, RefreshPlace{150, -278};
constexpr Point TimePlate{-140, -278}, TimeLabel{-205, -278}, TimeText{-120, -294};
constexpr Point IronPlate{60, -330}, IronLabel{0, -330}, IronText{65, -348};
constexpr double ShopTop = -240;
constexpr double TextWidth = 130, TextHeight = 32, TimeSize = 23, IronSize = 28;

constexpr int MuchIron = 1000000, ShortUnit = 10000;

enum Text {
    NotOpen = 10000,
    TenThousands = 10181,
    Exchanged = 18067,
    SoldOut = 18086,
    EveryDay = 18088,
    ReallyExchange = 19131,
    TooLittleIron = 19132,
};

bool tell(int text)
{
    stage().addMsgboxPanel(getText(text), Box::Ok);
    return true;
}

} // namespace

DecShopPanel::DecShopPanel(const Value& shop)
    : ListPanel(0, 488), _rolebag(shop["config"]),
      _allExchange(shop["allExchange"].isObject() ? shop["allExchange"].copy() : Value::object())
{
}

void DecShopPanel::build()
{
    _titleBackGround = _background = "";
    ListPanel::build();
    showWith({"decomposition"}, [this] { show(); });
}

void DecShopPanel::show()
{
    putImage("title_f", IronPlate.x, IronPlate.y);
    putImage("title_d", TitlePlace.x, TitlePlace.y);
    putImage("title_ironShop", TitlePlace.x, TitlePlace.y);
    putImage("title_curIron", IronLabel.x, IronLabel.y);
    _iron = put(make<QuadText>("", IronSize, White, TextWidth, TextHeight, "left"), IronText.x, IronText.y);
    putImage("title_f", TimePlate.x, TimePlate.y);
    putImage("dec_nextRefreshTime", TimeLabel.x, TimeLabel.y);
    put(make<QuadText>(getText(EveryDay), TimeSize, White, TextWidth, TextHeight, "left"), TimeText.x, TimeText.y);
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addDecompositionPanel"); });
    PngBtn(RefreshPlace.x, RefreshPlace.y, "dec_refresh", [this] { refreshShop(); });

    _shop = make<OfferShop>(OfferShop::Look{.pitch = 130,
        .rowsOnPage = 0,
        .height = 500,
        .ground = "Achieve_bg",
        .left = "dec_num",
        .soldOut = "dec_shou"});
    _shop->offers = [this] { return offers(); };
    _shop->refuse = [](const Offer& offer) {
        if (offer.left <= 0)
            return tell(SoldOut);
        return DecompositionController::iron() < offer.row["cost"].toInt() && tell(TooLittleIron);
    };
    _shop->question = [](const Offer& offer) {
        return getText(ReallyExchange, Value::object({{"cost", offer.price}}));
    };
    _shop->buy = [this](const Offer& offer, int) { return buy(offer); };
    put(_shop, 0, ShopTop);
    _shop->refresh();
    _list = _shop->list;
    refresh(false);
}

void DecShopPanel::refresh(bool isShort)
{
    const int iron = DecompositionController::iron();
    _iron->setText(
        isShort && iron > MuchIron ? std::to_string(iron / ShortUnit) + getText(TenThousands) : std::to_string(iron));
}

std::vector<Offer> DecShopPanel::offers() const
{
    std::vector<Offer> offers;
    _rolebag.each([&](std::string_view, const Value& row) {
        Offer offer{.row = row,
            .goods = row["Id"],
            .name = row["name"].text() + " * " + row["sequence"].text(),
            .price = row["cost"].text(),
            .icon = "decomposition_stone"};
        offer.left = std::max(0, row["max"].toInt() - _allExchange[row["Id"]].toInt());
        offer.picture = row["className"].text();
        offer.rarity = DataModel::itemList[row["Id"]]["rare"].text();
        offers.push_back(std::move(offer));
    });
    return offers;
}

Ref<BaseController> DecShopPanel::buy(const Offer& offer)
{
    const auto controller = make<DecompositionController>();
    controller->callback = whileAlive(this, [this, goods = offer.goods](const Value& reply) {
        if (reply["award"].empty())
            return;
        _allExchange.set(goods.text(), _allExchange[goods].toInt() + 1);
        refresh(true);
        tell(Exchanged);
    });
    controller->buyItem(offer.row["id"], offer.row["cost"].toInt());
    return controller;
}

// The server says first whether there can be new goods now.
void DecShopPanel::refreshShop()
{
    const auto controller = make<DecompositionController>();
    controller->callback = whileAlive(this, [this](const Value& reply) {
        if (!reply["ifCanRefresh"].truthy()) {
            tell(NotOpen);
            return;
        }
        askToBuy(Purchase::IronGoods, whileAlive(this, [this] {
            _allExchange = Value::object();
            _shop->refresh();
        }));
    });
    controller->ifCanRefresh();
}
