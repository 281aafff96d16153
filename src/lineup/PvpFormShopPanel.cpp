#include "lineup/PvpFormShopPanel.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "lineup/PvpForm.h"
#include "lineup/PvpFormController.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"

namespace {

enum Text { Bought = 10019, ReallyExchange = 10113 };

// From the panel's origin, in design units.
constexpr Point ReturnPlace{250, -267}, PointsIcon{10, -267}, PointsText{35, -283};
constexpr double ShopTop = -215;

// From the middle of a row.
constexpr Rectangle ValuesBox{-45, -3, 195, 42};

// Equipment tells what it gives.
class PvpFormShopView : public OfferView {
public:
    using OfferView::OfferView;

protected:
    void build() override
    {
        OfferView::build();
        std::string values;
        DataModel::equipList[offer.goods]["prop"].each([&](std::string_view attribute, const Value& value) {
            values += (values.empty() ? "" : "\n") + RareHandler::getAtuName(attribute) + " +" + value.text();
        });
        addShadowedText(ValuesBox, values, 19);
    }
};

std::vector<Offer> offersNow()
{
    std::vector<Value> rows = DataModel::lineupShop.items();
    std::erase_if(rows, [](const Value& row) { return !OfferShop::isOnSale(row); });
    return OfferShop::offersOf(std::move(rows), "jifen");
}

} // namespace

void PvpFormShopPanel::build()
{
    ListPanel::build();
    showWith({"pvpForm"}, [this] { show(); });
}

void PvpFormShopPanel::show()
{
    addHeader({.title = "title_pvpshop", .frame = ""});
    putImage("jifen", PointsIcon.x, PointsIcon.y);
    _points = put(make<QuadText>("", 26, White, 150, 32, "left"), PointsText.x, PointsText.y);
    PngBtn(ReturnPlace.x, ReturnPlace.y, "btn_return", [] { hub().open("addPvpFormPanel"); });
    _shop = make<OfferShop>(OfferShop::Look{}, OfferShop::rowsOf<PvpFormShopView>());
    _shop->offers = offersNow;
    _shop->question = [](const Offer&) { return getText(ReallyExchange); };
    _shop->askCount = [](const Offer& offer) { return make<OfferInputPanel>(offer); };
    _shop->buy = [this](const Offer& offer, int count) { return buy(offer, count); };
    put(_shop, 0, ShopTop);
    _shop->refresh();
    _list = _shop->list;
    showPoints();
}

void PvpFormShopPanel::dataChanged(std::string_view what)
{
    if (what == "lineup")
        showPoints();
}

void PvpFormShopPanel::showPoints()
{
    _points->setText(PvpForm::roleLineup["lineup_point"].text());
}

Ref<BaseController> PvpFormShopPanel::buy(const Offer& offer, int count)
{
    const auto controller = make<PvpFormController>();
    controller->lineupShop(offer.row["id"], count, [](const Value& reply) {
        if (const Value goods = reply["bag_change"]; !goods.empty()) {
            BagUtil::put(goods, RewardForm::List, BagUtil::putGoodsRecord);
            stage().addMsgboxPanel(getText(Bought), Box::Ok);
        }
        if (reply["lineup_point"].looksLikeNumber())
            PvpForm::roleLineup.set("lineup_point", reply["lineup_point"]);
    });
    controller->callback = whileAlive(this, [this](const Value&) { showPoints(); });
    return controller;
}

void PvpFormShopPanel::hideNotify()
{
    if (_shop)
        _shop->closeDialog();
    ListPanel::hideNotify();
}
