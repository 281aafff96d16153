#include "social/FamilyShopPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/FamilyController.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

enum Text {
    NewGoods = 18088,
    SoldOut = 19103,
    TooLittleDevotion = 19104,
    ReallyBuy = 19105,
    TooFewGems = 19106,
    TooLittleSilver = 19107,
    DevotionNeeded = 19109,
};

constexpr Colour Red = 0xff0000;

// From the panel's origin, in design units. A text hangs from its place.
constexpr Point TitlePlace{-200, 140}, ExitPlace{265, 150}, RefreshPlace{200, 220};
constexpr Point DevotionPlate{-100, 187}, NewGoodsPlate{-100, 241};
constexpr double PlateScaleX = 0.67, PlateScaleY = 0.4;
constexpr double CaptionX = -210, ValueX = -120, ValueRise = 18;
constexpr double ListTop = 268, ListHeight = 530, RowHeight = 135;

constexpr double NeededX = 130, NeededWidth = 155; // from the middle of a row

// Where others have their button, an offer that is still closed says how much devotion opens it.
class FamilyShopItemView : public OfferView {
public:
    using OfferView::OfferView;

protected:
    void build() override
    {
        OfferView::build();
        if (!offer.button.empty())
            return;
        const auto write = [this](double y, const std::string& text, Colour colour) {
            addShadowedText(NeededWidth, 34, NeededX, y, text, 24, colour);
        };
        write(-37, getText(DevotionNeeded), White);
        write(5, offer.row["Contribution"].text(), Red);
    }
};

}

void FamilyShopPanel::build()
{
    ListPanel::build();
    showWith({"family"}, [this] { init(); });
}

void FamilyShopPanel::init()
{
    addHeader();
    _shop = make<OfferShop>(OfferShop::Look{.pitch = RowHeight,
                                .rowsOnPage = 0,
                                .height = ListHeight,
                                .ground = "Achieve_bg",
                                .left = "familyItem_num"},
        OfferShop::rowsOf<FamilyShopItemView>());
    _shop->offers = [this] { return offers(); };
    _shop->refuse = [this](const Offer& offer) { return refuse(offer); };
    _shop->question = [](const Offer&) { return getText(ReallyBuy); };
    _shop->buy = [this](const Offer& offer, int) { return buy(offer); };
    put(_shop, 0, ListTop);
    _list = _shop->list;
    ask();
}

void FamilyShopPanel::dataChanged(std::string_view what)
{
    if (what == "day")
        ask();
}

// How the player stands.
void FamilyShopPanel::ask()
{
    const auto family = make<FamilyController>();
    family->callback = whileAlive(this, [this](const Value& reply) { updateMyDevote(reply); });
    family->initFamilyShopInfo();
}

void FamilyShopPanel::addHeader()
{
    const auto line = [this](Point plate, const char* caption, const std::string& text) {
        const auto ground = putImage("worldwar_rank_bg", plate.x, plate.y);
        ground->setScaleX(PlateScaleX);
        ground->setScaleY(PlateScaleY);
        putImage(caption, CaptionX, plate.y);
        return put(make<QuadText>(text, 30, White, 200, 2 * ValueRise, "left"), ValueX, plate.y - ValueRise);
    };
    _devotion = line(DevotionPlate, "family_curDevote", "0");
    line(NewGoodsPlate, "family_reTime", getText(NewGoods));
    putImage("title_devoteShop", TitlePlace.x, TitlePlace.y);
    PngBtn(RefreshPlace.x, RefreshPlace.y, "family_refresh");
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addFamilyPanel"); });
}

void FamilyShopPanel::updateMyDevote(const Value& reply)
{
    if (!reply.has("myDevoteData"))
        return;
    myDevote = reply["myDevoteData"].toInt();
    _devotion->setText(std::to_string(myDevote));
    _bought = reply["buyInfoArr"];
    _shop->refresh();
}

std::vector<Offer> FamilyShopPanel::offers() const
{
    std::vector<Offer> offers;
    for (const Value& row : DataModel::familyShopList.items()) {
        if (!OfferShop::isOnSale(row))
            continue;
        const bool isOpen = row["Contribution"].toInt() <= myDevote;
        const Value money = row["moneyType"];
        offers.push_back({.row = row,
            .goods = row["Id"],
            .name = row["name"].text() + "*1",
            .price = isOpen ? row["cost"].text() : "",
            .icon = !isOpen          ? ""
                : money.same("gem")  ? "com_gold"
                : money.same("gold") ? "com_coin"
                                     : "",
            .left = std::max(0, row["max"].toInt() - _bought[row["id"]].toInt()),
            .button = isOpen ? "btn_buy_c" : "",
            .picture = row["className"].text(),
            .rarity = row["rare"].text()});
    }
    return offers;
}

bool FamilyShopPanel::refuse(const Offer& offer) const
{
    const UserObject& player = *DataModel::userObject;
    if (player.isBeyondBagLimit())
        return true;
    const Value money = offer.row["moneyType"];
    const int cost = offer.row["cost"].toInt();
    const std::pair<bool, Text> faults[] = {
        {money.same("gem") && !covers(player.gem(), cost), TooFewGems},
        {money.same("gold") && !covers(player.gold(), cost), TooLittleSilver},
        {myDevote < offer.row["Contribution"].toInt(), TooLittleDevotion},
        {offer.left == 0, SoldOut},
    };
    for (const auto& [isFault, text] : faults)
        if (isFault) {
            stage().addMsgboxPanel(getText(text), Box::Ok);
            return true;
        }
    return false;
}

Ref<BaseController> FamilyShopPanel::buy(const Offer& offer)
{
    const auto family = make<FamilyController>();
    family->callback = whileAlive(this, [this](const Value& reply) {
        if (const Value bought = reply["buyInfo"]; bought.isSet())
            _bought.set(bought["id"].text(), bought["count"]);
    });
    family->buyItemUseDevote(offer.row["id"]);
    return family;
}
