// Equipment becomes iron, and iron becomes goods.

#include "Game.h"
#include "Renewal.h"

namespace {

constexpr int iron = 2072000;

// The better a piece and the more it was strengthened, the more iron is in it.
int ironIn(const Call& call, const Value& piece)
{
    return 5 * call.world.row("equip", piece["equip_id"])["rare"].toInt() + piece["level"].toInt();
}

void takeApart(Call& call)
{
    int count = 0;
    for (const Value& id : call.sent["equips"].items()) {
        const Value piece = call.player.find("equipment_list", id);
        if (piece.isNull() || piece["role_card_id"].truthy())
            throw Refusal{"This piece is not yours to take apart."};
        for (const Value& jewel : piece["jewel_id"].items())
            if (jewel.truthy())
                throw Refusal{"Take its jewels out first."};
        count += ironIn(call, piece);
        call.player.remove("equipment_list", id);
    }
    call.player.give(iron, count);
    call.reply.set("award", Value::list({Value::list({call.player.find("bag_list", iron)})}));
    call.reply.set("count", count);
}

void enterShop(Call& call)
{
    call.reply.set("config", call.world.table("ironShop"));
    call.reply.set("allExchange", call.player.state["iron_exchanges"]);
    call.reply.set("refreshCount", call.player.state["iron_refreshes"].toInt());
}

void exchange(Call& call)
{
    const Value offer = call.world.row("ironShop", call.sent["id"]), goods = offer["Id"];
    Value taken = call.player.kept("iron_exchanges");
    if (taken[goods].toInt() >= offer["max"].toInt())
        throw Refusal{"There is nothing left of this."};
    call.player.pay(iron, offer["cost"].toInt());
    call.player.give(goods, offer["sequence"].toInt());
    taken.set(goods.text(), taken[goods].toInt() + 1);
    call.reply.set("award", Value::list({call.player.find("bag_list", goods)}));
}

void bringNewGoods(Call& call)
{
    const Value vip = call.player.vip(call.world);
    const int refreshes = call.player.state["iron_refreshes"].toInt();
    if (refreshes >= vip["buystone"].toInt())
        throw Refusal{"No more new goods today."};
    call.player.pay("gem", vip["buyStoneCost"][refreshes].toInt());
    call.player.state.set("iron_refreshes", refreshes + 1);
    call.player.state.set("iron_exchanges", Value::object());
}

const Renewal goods(Renewal::Day, [](Call& call) {
    for (const char* count : {"iron_refreshes", "iron_exchanges"})
        call.player.state.remove(count);
});

const Commands commands{
    {"decomposition/decomposition", takeApart},
    {"decomposition/entershop", enterShop},
    {"decomposition/buyItem", exchange},
    {"decomposition/ifCanRefresh", [](Call& call) { call.reply.set("ifCanRefresh", true); }},
    {"decomposition/refreshShop", bringNewGoods},
};

}
