#include "activities/ShopMainPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/display/Image.h"
#include "hub/PurchaseQuestion.h"
#include "toolkit/GameButton.h"
#include "toolkit/TouchArea.h"

namespace {

// From the panel's origin, in design units.
constexpr Point RechargePlace{225, -330};
constexpr double LeftColumn = -150, RightColumn = 150, FirstRow = -165, RowPitch = 95;
constexpr Point AdvertPlace{0, 245};
constexpr double AdvertHeight = 90, AdvertEdge = 30; // of what can be touched

constexpr double DelayOfRow = 0.01;

struct Entry {
    const char* caption;
    Action action;
};

Action opens(const char* entryPoint)
{
    return [entryPoint] { hub().open(entryPoint); };
}

Action sells(Purchase purchase)
{
    return [purchase] { askToBuy(purchase); };
}

// By the row from left to right.
std::vector<Entry> entries()
{
    return {{"btn_itemshop", opens("addShopPanel")}, {"btn_cardExtract", opens("addExtractPanel")},
        {"btn_buymp", sells(Purchase::EnergyInShop)}, {"btn_cardlimit", sells(Purchase::HeroPlaces)},
        {"btn_buybag", sells(Purchase::BagPlaces)}, {"btn_buyBlood", sells(Purchase::BloodStonesInShop)},
        {"btn_recharge_a", opens("addRechargePanel")}, {"btn_openBox_a", opens("addBoxPanel")}};
}

bool canDrawCard()
{
    return covers(DataModel::userObject->point, DataModel::parsedSetting("lotteryCost")[0].toInt());
}

// Each VIP level has a picture of what it could still win.
std::string advert()
{
    const std::string usual = DataModel::setting("ninja_change").text();
    const int vip = DataModel::userObject->vip();
    std::string picture;
    if (DataModel::isInReview())
        picture = vip > 0 ? usual : "shop_AD";
    else if (DataModel::zf_total() == 0)
        picture = "shop_AD";
    else if (DataModel::zf_total() < DataModel::vipList[1]["totleZF"].toInt())
        picture = DataModel::setting("ninja_change_small").text();
    else
        picture = DataModel::vipList[vip]["showAD"].text();
    return picture.empty() ? usual : picture;
}

}

void ShopMainPanel::build()
{
    BasePanel::build();
    addTitleBar("title_mainshop");
    setBtn(RechargePlace.x, RechargePlace.y, "btn_rechage", opens("addRechargePanel"));
    int place = 0;
    for (const auto& [caption, action] : entries()) {
        const int row = place / 2;
        const auto button
            = setPngBtn(place % 2 == 0 ? LeftColumn : RightColumn, FirstRow + row * RowPitch, caption, action);
        button->roundVisbale(std::string_view(caption) == "btn_cardExtract" && canDrawCard());
        _menu.push_back(sliding(button, row * DelayOfRow));
        ++place;
    }
    addAdvert();
}

// Its upper and lower rim take no touches.
void ShopMainPanel::addAdvert()
{
    const auto picture = putImage(advert(), AdvertPlace.x, AdvertPlace.y);
    const auto zone = touchArea(
        picture->width() / design().scale - AdvertEdge, AdvertHeight, [] { hub().open("addRechargePanel"); });
    ::rePivot(*zone);
    put(zone, AdvertPlace.x, AdvertPlace.y);
}

void ShopMainPanel::showNotify()
{
    slideMenu(_menu, Slide::In, [this] { BasePanel::showNotify(); });
}

void ShopMainPanel::hideNotify()
{
    slideMenu(_menu, Slide::Out, [this] { BasePanel::hideNotify(); });
}
