// What players buy.

#include "Game.h"

namespace {

void changeName(Call& call)
{
    const std::string name = call.sent["name"].text();
    if (name.empty() || call.game.isNameTaken(call.session.server, name))
        throw Refusal{"This name is taken."};
    call.player.pay("gem", call.world.setting("changeName").toInt());
    call.player.user().set("name", name);
    call.reply.set("result", 1);
}

const Commands commands{
    {"shop/changeName", changeName},
};

}
