// What players buy.

#include "Game.h"

namespace {

void changeName(Call& call)
{
    const std::string name = call.sent["name"].text();
    if (name.empty() || name == call.player.user()["name"].text() || call.game.isNameTaken(call.session, name))
        throw Refusal{"This name is taken."};
    call.player.pay("gem", call.world.setting("changeName").toInt());
    call.player.user().set("name", name);
    call.reply.set("result", 1);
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

const Commands commands{
    {"shop/buyMp", buyEnergy},
    {"shop/changeName", changeName},
};

}
