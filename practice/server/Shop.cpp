// What players buy.

#include "Game.h"
#include "Renewal.h"

namespace {

constexpr int RefineStones = 89001; // the offer with a limit of its own
constexpr int SoldToOthers = 12; // of each offer for points

void changeName(Call& call)
{
    const std::string name = call.sent["name"].text();
    call.reply.set("result", 1);
    if (name == call.player.user()["name"].text())
        return; // paid for already, when the reply got lost
    if (name.empty() || call.game.isNameTaken(call.session, name))
        throw Refusal{"This name is taken."};
    call.player.pay("gem", call.world.setting("changeName").toInt());
    call.player.user().set("name", name);
}

// The price grows with each purchase of the day.
void buyEnergy(Call& call)
{
    const Value vip = call.player.vip(call.world);
    const int bought = call.player.state["mp_cost_count"].toInt();
    if (bought >= vip["buyMp"].toInt())
        throw Refusal{"No more energy for sale today."};
    call.player.pay("gem", vip["buyMpCost"][bought].toInt());
    call.player.give("mp", 120);
    call.player.state.set("mp_cost_count", bought + 1);
}

void count(Value bought, const Value& offer, int number)
{
    bought.set(offer["id"].text(), bought[offer["id"]].toInt() + number);
}

void enterShop(Call& call)
{
    call.reply.set("allExchange", call.player.kept("shop_bought"));
}

void buy(Call& call)
{
    const Value offer = call.world.row("shop", call.sent["id"]), bought = call.player.kept("shop_bought");
    const int number = call.sent["shop_num"].toInt();
    if (offer.empty() || number <= 0)
        throw Refusal{"The shop does not sell this."};
    if (offer["isVip"].truthy()) {
        const char* limit = offer["id"].same(RefineStones) ? "refineMax" : "jewelMax";
        if (bought[offer["id"]].toInt() + number > call.player.vip(call.world)[limit].toInt())
            throw Refusal{"A higher VIP level may buy more of this."};
    }
    const bool isExchange = offer["method"].text() == "item";
    if (isExchange)
        call.player.pay(offer["changeItem"], offer["changeNum"].toNumber() * number);
    else
        call.player.pay(offer["method"], offer["cost"].toNumber() * number);
    Value records = call.player.deliver(call.world, offer["toId"], number);
    if (isExchange)
        records.push(call.player.stackOf(offer["changeItem"]));
    count(bought, offer, number);
    call.reply.set("bag_change", records);
    call.reply.set("allExchange", bought);
}

void buyPlaces(Call& call, const char* setting, const char* places)
{
    const Value offer = call.world.parsedSetting(setting);
    call.player.pay("gem", offer[1].toInt());
    call.player.user().set(places, call.player.user()[places].toInt() + offer[0].toInt());
    call.reply.set("result", 1);
}

void tellScores(Call& call)
{
    Value sold = Value::object(), bought = call.player.kept("score_bought");
    for (const Value& offer : call.world.table("scoreShop").items()) {
        const int own = bought[offer["id"]].toInt();
        sold.set(offer["id"].text(), Value::list({SoldToOthers + own, own}));
    }
    call.reply.set("info", Value::object({{"info", sold}, {"score", call.player.state["score"].toInt()}}));
}

void buyForScore(Call& call)
{
    const Value offer = call.world.row("scoreShop", call.sent["id"]);
    const int left = call.player.state["score"].toInt() - offer["cost"].toInt();
    if (left < 0)
        throw Refusal{"You have too few points."};
    call.player.state.set("score", left);
    const Value records = call.player.deliver(call.world, offer["toId"], offer["count"].toInt());
    call.reply.set(records[0]["equip_id"].truthy() ? "equip_change" : "bag_change", records);
    count(call.player.kept("score_bought"), offer, 1);
    tellScores(call);
}

const Renewal purchases(Renewal::Day, [](Call& call) {
    for (const char* bought : {"mp_cost_count", "shop_bought"})
        call.player.state.remove(bought);
});

const Commands commands{
    {"shop/buyMp", buyEnergy},
    {"shop/changeName", changeName},
    {"shop/shopInit", enterShop},
    {"item/buy", buy},
    {"shop/buyCardLimit", [](Call& call) { buyPlaces(call, "buyCardCount", "cardCount"); }},
    {"shop/buyBagLimit", [](Call& call) { buyPlaces(call, "buybagCount", "bagCount"); }},
    {"shop/getScoreShopInfo", tellScores},
    {"shop/scoreShoping", buyForScore},
};

}
