#include "heroes/ExtractController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GuestHero.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

enum Text { TooFewGems = 10001, TooFewPoints = 10065 };

bool isFull()
{
    return DataModel::userObject->isBeyondCardLimit(0, [] { hub().open("addShopMainPanel"); });
}

// What the ten results show for pieces of a hero.
Value chipCard(const Value& item)
{
    return Value::object({{"card",
        Value::object({{"card_id", heroOfChip(item["item_id"])["id"].text()}, {"evo_level", 0}, {"isDis", true}})}});
}

void showOne(const Value& draw, const Value& hero, const Value& chip = {}, int chips = 0)
{
    hub().open("addExtractResultPanel",
        Value::object({{"type", draw}, {"cardId", hero["card_id"].text()}, {"evoLeve", hero["evo_level"]},
            {"itemId", chip["item_id"].text()}, {"count", chips}}));
}

void showTen(const Value& results, const char* form)
{
    hub().open("addExtractTenResultPanel", Value::object({{"list", results}, {"form", form}}));
}

} // namespace

int ExtractController::price(Currency currency, int draws)
{
    if (currency == Gems && draws > 1)
        return DataModel::setting("lotterytenCost").toInt();
    return draws * DataModel::parsedSetting("lotteryCost")[currency == Gems ? 1 : 0].toInt();
}

bool ExtractController::canPay(Currency currency, int draws)
{
    const UserObject& player = *DataModel::userObject;
    if (covers(currency == Gems ? player.gem() : player.point, price(currency, draws)))
        return true;
    if (currency == Gems)
        stage().addMsgboxPanel(getText(TooFewGems), Box::OkOrRecharge);
    else
        stage().addMsgboxPanel(getText(TooFewPoints), Box::Ok);
    return false;
}

void ExtractController::startOne(const Value& draw)
{
    if (isFull())
        return;
    call(
        "card/lottery",
        [draw](const Value& reply) {
            const Value hero = reply["card"]["card"], chip = reply["bag_change"][0];
            if (hero.empty() && chip.empty())
                return;
            BagUtil::put(reply["card"], RewardForm::One, BagUtil::putCardUpdate);
            BagUtil::put(reply["bag_change"], RewardForm::List, BagUtil::putItemRecord);
            showOne(draw, hero, chip, reply["bag_change_count"].toInt());
        },
        draw.copy());
}

void ExtractController::startTen()
{
    if (isFull())
        return;
    call("card/lotteryten", [](const Value& reply) {
        BagUtil::put(reply["card"], RewardForm::List, BagUtil::putCardUpdate);
        BagUtil::put(reply["bag_change"], RewardForm::List, BagUtil::putItemRecord);
        if (reply["card"].size() > 0)
            showTen(reply["card"], "gem");
    });
}

void ExtractController::startTenPoint()
{
    if (isFull())
        return;
    call("card/pointTenLottery", [](const Value& reply) {
        Value results = Value::list();
        reply["bag_change"].each([&](std::string_view, const Value& chip) { results.push(chipCard(chip[0])); });
        reply["card"].each([&](std::string_view, const Value& card) { results.push(card); });
        BagUtil::put(reply["bag_change"], RewardForm::Wrapped, BagUtil::putItemRecord);
        BagUtil::put(reply["card"], RewardForm::List, BagUtil::putCardUpdate);
        if (results.size() > 0)
            showTen(results, "point");
    });
}
