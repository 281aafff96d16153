#include "hub/PurchaseQuestion.h"

#include "core/BagUtil.h"
#include "core/BaseController.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

enum Text { NotOpen = 10000, EnergyBought = 10037, SoldOut = 10176, GoodsSoldOut = 18084, StonesSoldOut = 15073 };
constexpr int EnergyAtOnce = 120;

struct Offer {
    const char* prices; // columns of the table "vip"
    const char* limit;
    int& bought; // today
    const char* command;
    int question;
    int soldOut = SoldOut;
    bool isInReview = false; // also sold in review mode
    bool asksForUse = false; // some VIP levels may not buy it at all
    bool leadsToRecharge = false; // who has bought all may buy more at a higher VIP level
    bool bringsThings = false; // a reply without any has sold nothing
};

Offer offerOf(Purchase purchase)
{
    const bool isInShop = purchase == Purchase::EnergyInShop || purchase == Purchase::BloodStonesInShop;
    switch (purchase) {
    case Purchase::Energy:
    case Purchase::EnergyInShop:
        return {.prices = "buyMpCost",
            .limit = "buyMp",
            .bought = DataModel::cost_mp_count,
            .command = "shop/buyMp",
            .question = isInShop ? 10175 : 10174};
    case Purchase::BloodStones:
    case Purchase::BloodStonesInShop:
        return {.prices = "bloodstone",
            .limit = "buyBloodstone",
            .bought = DataModel::cost_blood_count,
            .command = "shop/buyBlood",
            .question = isInShop ? 15072 : 15071,
            .soldOut = StonesSoldOut,
            .isInReview = isInShop,
            .leadsToRecharge = true,
            .bringsThings = true};
    case Purchase::IronGoods:
        return {.prices = "buyStoneCost",
            .limit = "buystone",
            .bought = DataModel::cost_stone_count,
            .command = "decomposition/refreshShop",
            .question = 18083,
            .soldOut = GoodsSoldOut,
            .isInReview = true};
    case Purchase::MineGoods:
        return {.prices = "buyMineCost",
            .limit = "buyMine",
            .bought = DataModel::cost_mine_count,
            .command = "mine/initTime",
            .question = 18083,
            .soldOut = GoodsSoldOut,
            .asksForUse = true};
    default:
        return {.prices = "buyMineCost",
            .limit = "buyMine",
            .bought = DataModel::cost_acrossmine_count,
            .command = "acrossMine/initTime",
            .question = 18083,
            .soldOut = GoodsSoldOut,
            .isInReview = true,
            .asksForUse = true};
    }
}

void buy(const Offer& offer, bool isEnergy, const std::function<void()>& then, const std::function<void()>& lost)
{
    const auto order = make<BaseController>();
    if (lost)
        order->on(GameEvent::ConnectionError, lost);
    order->call(offer.command, [offer, isEnergy, then](const Value& reply) {
        if (offer.bringsThings && reply["bag_change"].empty())
            return;
        ++offer.bought;
        BagUtil::put(reply["bag_change"], RewardForm::First, BagUtil::putGoodsRecord);
        if (isEnergy)
            stage().addMsgboxPanel(getText(EnergyBought, Value::object({{"point", EnergyAtOnce}})), Box::Ok);
        if (then)
            then();
    });
}

// Room for more heroes or things. `setting` holds how many places one gets, and their price.
void askForPlaces(
    std::string_view setting, int question, int thanks, const std::string& command, std::function<void()> then)
{
    const Value offer = DataModel::parsedSetting(setting);
    const Value values = Value::object({{"num", offer[0].toInt()}, {"cost", offer[1].toInt()}});
    stage().addMsgboxPanel(getText(question, values), Box::YesNo, [thanks, command, then = std::move(then)] {
        make<BaseController>()->call(command, [thanks, then](const Value& reply) {
            if (reply.has("result") && BaseController::tellsNothing(reply, {"result"}))
                return;
            stage().addMsgboxPanel(getText(thanks), Box::Ok);
            if (then)
                then();
        });
    });
}

} // namespace

void askToBuy(Purchase purchase, std::function<void()> then, std::function<void()> lost)
{
    if (purchase == Purchase::HeroPlaces)
        return askForPlaces("buyCardCount", 10073, 10042, "shop/buyCardLimit", std::move(then));
    if (purchase == Purchase::BagPlaces)
        return askForPlaces("buybagCount", 10092, 10043, "shop/buyBagLimit", std::move(then));
    const Offer offer = offerOf(purchase);
    const Value vip = DataModel::vipList[DataModel::userObject->vip()];
    if (!offer.isInReview && DataModel::isInReview()) {
        stage().addMsgboxPanel(getText(NotOpen), Box::Ok);
        return;
    }
    if (offer.asksForUse && !vip["isuse"].isSet()) {
        stage().addMsgBoxWarnPanel(getText(NotOpen), Toast::Fading);
        return;
    }
    const int left = vip[offer.limit].toInt() - offer.bought;
    if (left <= 0) {
        stage().addMsgboxPanel(getText(offer.soldOut), offer.leadsToRecharge ? Box::OkOrRecharge : Box::Ok);
        return;
    }
    const bool isEnergy = purchase == Purchase::Energy || purchase == Purchase::EnergyInShop;
    const Value values
        = Value::object({{"cost", vip[offer.prices][offer.bought].toInt()}, {"num", left}, {"count", left}});
    stage().addMsgboxPanel(getText(offer.question, values), Box::YesNo,
        [offer, isEnergy, then = std::move(then), lost = std::move(lost)] { buy(offer, isEnergy, then, lost); });
}
