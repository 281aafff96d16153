// What a player gets on entering: all that he owns; then his name and the steps of the guide.

#include "Game.h"
#include "Tasks.h"

namespace {

constexpr int welcomeGems = 50;

// The workbench, on which charms are made: the server alone knows how it looks.
Value workbench()
{
    Value charms = Value::list();
    for (int id = 50701; id <= 50705; ++id)
        charms.push(Value::object({{"id", id}, {"bg", "combine_cell_bg"}, {"fg", "combine_cell_fg"}}));
    return Value::object({
        {"bg", Value::object({{"name", "combine_bg"}, {"x", 0}, {"y", 0}})},
        {"scroll", Value::object({{"list", charms}, {"x", 0}, {"y", -250}, {"width", 560}, {"itemWidth", 120}})},
        {"btn", Value::object({{"name", "combine_btn"}, {"x", 0}, {"y", 220}})},
        {"itemBg", "combine_cell_bg"},
        {"itemFg", "combine_cell_fg"},
        {"itemPos", Value::list({Value::list({-180, 0}), Value::list({-150, 0}), Value::list({-120, 0})})}});
}

void init(Call& call)
{
    call.reply = call.player.state.copy();
    call.reply.set("serverTime", timeNow());
    call.reply.set("role_task_record_list", taskRecords(call.world, call.player));
    call.reply.set("combineItemConfig", workbench());
}

void chooseName(Call& call)
{
    const std::string name = call.sent["name"].text();
    if (name.empty())
        throw Refusal {"Please choose a name."};
    if (call.game.isNameTaken(call.session.server, name)) {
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
    call.player.user().set("gem", call.player.user()["gem"].toInt() + welcomeGems);
    call.reply.set("testServerAward", Value::object({{"day", 0}, {"award", welcomeGems}}));
}

const Commands commands {
    {"init", init},
    {"init/newChangeName", chooseName},
    {"init/guide", [](Call& call) { call.player.user().set("guide_step", call.sent["step"].toInt()); }},
    {"init/testServerAward", welcome},
};

}
