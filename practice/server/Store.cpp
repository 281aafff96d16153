#include "Store.h"

#include "Game.h"
#include "Rivals.h"
#include "Tasks.h"
#include "engine/data/Json.h"

#include <algorithm>

namespace {

constexpr const char* GoodCode = "LANTERN";
constexpr int Parcel = 2049001;

struct Purchase {
    std::string product;
    std::string receipt; // JSON, as the store signed it
    std::string signature; // ends in "=", as base64 does
    bool isPaidOut = false; // by the game server
    bool isConsumed = false; // by the client, who then hears no more of it
};

std::vector<Purchase> purchases;

Value report(const Purchase& purchase)
{
    const Value level
        = Value::object({{"code", "0"}, {"originalJson", purchase.receipt}, {"signature", purchase.signature}});
    return Value::object({{"code", "GooglePlayPay"}, {"level", toJson(level)}});
}

// Each price brings twice the gems once.
int gemsFor(const Value& offer, Value doubled)
{
    if (!offer["canDouble"].truthy() || contains(doubled, offer["money"]))
        return offer["num"].toInt();
    doubled.push(offer["money"]);
    return 2 * offer["num"].toInt();
}

void give(Call& call, const std::string& product)
{
    Value state = call.player.state;
    for (const Value& row : call.world.table("recharge").items()) {
        if (row["pid"].text() != product)
            continue;
        state.set("zf_total", state["zf_total"].toInt() + row["money"].toInt());
        if (row["taskId"].truthy()) { // a card pays its gems day by day
            const std::string days = daysOfCard(row["taskId"]);
            state.set(days, state[days].toInt() + row["day"].toInt());
        } else {
            call.player.give("gem", gemsFor(row, state["DoubleRecharge"]));
        }
    }
}

void tellPayments(Call& call)
{
    call.reply.set("zf_total", call.player.state["zf_total"]);
    call.reply.set("DoubleRecharge", call.player.state["DoubleRecharge"]);
}

// What the store sold is given once, however often the client asks.
void checkReceipt(Call& call)
{
    const auto purchase = std::ranges::find_if(purchases, [&](const Purchase& sold) {
        return sold.receipt == call.sent["data"].text() && sold.signature == call.sent["sign"].text() + "==";
    });
    if (purchase == purchases.end())
        throw Refusal{"The store does not know this purchase."};
    if (!std::exchange(purchase->isPaidOut, true))
        give(call, purchase->product);
    tellPayments(call);
}

void useCode(Call& call)
{
    if (call.sent["cdkey"].text() != GoodCode)
        return;
    const bool isUsed = call.player.state["code_used"].truthy();
    call.reply.set("result", isUsed ? "isuse" : "success");
    if (isUsed)
        return;
    call.player.state.set("code_used", 1);
    call.player.give("gem", 100);
}

// Whoever gives something gets a small gift himself.
void sendGift(Call& call)
{
    if (rivalByNumber(call.world, call.sent["uid"]).isNull())
        throw Refusal{"Nobody here has this number."};
    call.reply.set("bag_change", call.player.deliver(call.world, Parcel, 1));
}

const Commands commands{
    {"pay/checkReceipt", tellPayments},
    {"pay/checkReceiptTwo", checkReceipt},
    {"pay/cdkeyUse", useCode},
    {"pay/sendFriendGift", sendGift},
};

}

Value callService(const std::string& name, const Value& arguments)
{
    Value reports = Value::list();
    if (name == "com.brennot.gp/pay") {
        const Value receipt = Value::object({{"orderId", secret()}, {"productId", arguments[0]}});
        purchases.push_back({arguments[0].text(), toJson(receipt), secret() + "=="});
        reports.push(report(purchases.back()));
    } else if (name == "com.brennot.gp/consume") {
        for (Purchase& purchase : purchases)
            purchase.isConsumed |= purchase.receipt == arguments[0].text();
    } else if (name == "com.brennot.gp/reportUnconsumed") {
        for (const Purchase& purchase : purchases)
            if (!purchase.isConsumed)
                reports.push(report(purchase));
    }
    return reports;
}
