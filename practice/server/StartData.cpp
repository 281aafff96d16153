// What a player gets on entering: all that he owns; then his name and the steps of the guide.

#include "Game.h"
#include "Mines.h"
#include "Renewal.h"
#include "Tasks.h"

#include <algorithm>

namespace {

constexpr int welcomeGems = 50;

// The first day counts when he enters.
const Renewal day(Renewal::Day, [](Call& call) { call.player.note("login_days"); });

void init(Call& call)
{
    if (!call.player.kept("counts").has("login_days"))
        call.player.note("login_days");
    tellMineWaits(call.player);
    tellDay(call.player);
    call.reply = call.player.state.copy();
    call.reply.set("serverTime", timeNow());
    call.reply.set("role_task_record_list", taskRecords(call.world, call.player));
}

void chooseName(Call& call)
{
    const std::string name = call.sent["name"].text();
    if (name.empty())
        throw Refusal{"Please choose a name."};
    if (call.game.isNameTaken(call.session, name)) {
        call.reply.set("duplicate", 1);
        return;
    }
    call.player.user().set("name", name);
    call.reply.set("name", name);
}

void welcome(Call& call)
{
    if (call.player.state["isWelcomed"].truthy())
        return;
    call.player.state.set("isWelcomed", true);
    call.player.give("gem", welcomeGems);
    call.reply.set("testServerAward", Value::object({{"day", 0}, {"award", welcomeGems}}));
}

// Reports may overtake each other, and nobody goes back.
void noteGuideStep(Call& call)
{
    const int before = call.player.user()["guide_step"].toInt();
    call.player.user().set("guide_step", std::max(before, call.sent["step"].toInt()));
}

const Commands commands{
    {"init", init},
    {"init/newChangeName", chooseName},
    {"init/guide", noteGuideStep},
    {"init/testServerAward", welcome},
};

}
