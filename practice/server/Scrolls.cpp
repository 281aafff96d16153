// Scrolls: taught by books, raised by fragments that players win from each other.

#include "Scrolls.h"

#include "Game.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"

#include <algorithm>

namespace {

constexpr int highestScroll = 10;
constexpr std::size_t opponentsShown = 4;
constexpr int starsOfVictory = 3;

// Others with every look and every fight.
void tellOpponents(Call& call)
{
    const std::vector<Value> all = rivals(call.world);
    const std::size_t first = call.player.state["scroll_looks"].toUnsigned();
    call.player.state.set("scroll_looks", first + 1);
    Value opponents = Value::list();
    for (std::size_t i = 0; i < opponentsShown; ++i)
        opponents.push(all[(first + i) % all.size()]);
    call.reply.set("opp", opponents);
    call.reply.set("arena", Value::object({{"battle_times", call.player.state["scroll_fights"].toInt()}}));
}

void changeFragments(Call& call, const Value& id, int count)
{
    if (count == 0)
        return;
    Value held = call.player.find("role_scroll_path_list", id);
    if (held.isNull()) {
        held = Value::object({{"id", id.toInt()}, {"num", 0}});
        call.player.state["role_scroll_path_list"].push(held);
    }
    if (held["num"].toInt() + count < 0)
        throw Refusal{"You have too few fragments."};
    held.set("num", held["num"].toInt() + count);
}

void lookForOpponents(Call& call)
{
    call.player.state.set("wanted_fragment", call.sent["scroll_id"]);
    tellOpponents(call);
}

void fightForFragment(Call& call)
{
    const int fights = call.player.state["scroll_fights"].toInt();
    if (fights >= call.world.setting("arena_day_times").toInt())
        throw Refusal{"No fights left today."};
    call.player.state.set("scroll_fights", fights + 1);

    const Fight outcome
        = fight(call.world, currentTeam(call.player), rivalTeam(call.world, call.sent["id"]), fights + 1);
    const int result = outcome.isWon ? 1 : 2;
    call.reply = outcome.record;
    call.reply.set("bg", "map16");
    call.reply.set("fight_res", result);
    const Value stars = Value::object({{"stars", std::max(1, starsOfVictory - outcome.fallen)}});
    call.reply.set("result", Value::object({{"result", result}, {"cur_data", stars}}));
    if (const Value fragment = call.player.state["wanted_fragment"]; outcome.isWon && fragment.isSet()) {
        changeFragments(call, fragment, 1);
        call.reply.set("scroll", Value::object({{"id", fragment}, {"count", 1}}));
    }
    tellOpponents(call);
}

// Universal fragments stand in for as many as are missing.
void joinFragments(Call& call)
{
    int missing = 0;
    for (const auto& [id, needed] : call.world.row("scroll", call.sent["scroll_id"])["need"].entries()) {
        const int used = std::min(needed.toInt(), call.player.find("role_scroll_path_list", id)["num"].toInt());
        changeFragments(call, id, -used);
        missing += needed.toInt() - used;
    }
    if (missing != call.sent["god_count"].toInt())
        throw Refusal{"You have too few fragments."};
    changeFragments(call, call.world.setting("god_path_id"), -missing);
    call.reply.set("scroll_ret", raiseScroll(call, call.sent["scroll_id"], 1));
}

void eatSkillBook(Call& call)
{
    call.player.pay(call.sent["skillbook_id"], 1);
    call.reply.set("scroll_ret", raiseScroll(call, call.sent["scroll_id"], 1));
}

const Renewal fights(Renewal::Day, [](Call& call) { call.player.state.remove("scroll_fights"); });

const Commands commands{
    {"skill/getSkillOpp", lookForOpponents},
    {"skill/atk", fightForFragment},
    {"skill/combineScroll", joinFragments},
    {"skill/eatSkillBook", eatSkillBook},
};

}

Value raiseScroll(Call& call, const Value& id, int levels)
{
    Value scroll = call.player.find("role_scroll_list", id);
    if (scroll.isNull()) {
        scroll = Value::object({{"id", id}, {"lv", 0}});
        call.player.state["role_scroll_list"].push(scroll);
    }
    if (scroll["lv"].toInt() + levels > highestScroll)
        throw Refusal{"This scroll has nothing more to teach."};
    scroll.set("lv", scroll["lv"].toInt() + levels);
    return scroll;
}
