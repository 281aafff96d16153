// Sigils: searching them, feeding one with others, and who wears them.

#include "Game.h"

#include <algorithm>
#include <random>

namespace {

constexpr int HighestStep = 5, HighestLevel = 10;
constexpr int KindsInQuality = 12;

int idleSigils(const Player& player)
{
    const auto sigils = player.state["role_sigil_list"].items();
    return static_cast<int>(
        std::ranges::count_if(sigils, [](const Value& sigil) { return sigil["role_card_id"].toInt() == 0; }));
}

// The higher the step, the better the sigil. Every fourth search brings something that is sold at once, and
// every third one ends on the lowest step. Which kind it is depends only on how often the player has searched.
void search(Call& call)
{
    Value user = call.player.user();
    const int searches = call.player.state["sigil_searches"].toInt() + 1;
    call.player.state.set("sigil_searches", searches);
    const int step = std::max(1, user["sigil_pos"].toInt());
    if (searches % 4 == 0) {
        call.reply.set("sell", 100 * step);
        call.player.give("gold", 100 * step);
    } else {
        const int kind = 1 + static_cast<int>(std::mt19937(searches)() % KindsInQuality);
        call.reply.set("sigil",
            call.player.add("role_sigil_list",
                Value::object({{"sigil_id", 30000 + 100 * step + kind}, {"level", 1}, {"exp", 0}, {"placeid", -1},
                    {"role_card_id", "0"}})));
    }
    const int next = searches % 3 == 0 ? 1 : std::min(step + 1, HighestStep);
    user.set("sigil_pos", next);
    call.reply.set("spos", next);
    const bool isFull = idleSigils(call.player) >= call.world.setting("maxSigilCount").toInt();
    if (isFull || next == HighestStep)
        call.reply.set("stop", isFull ? 1 : 2);
}

void searchForSilver(Call& call)
{
    const Value prices = call.world.parsedSetting("sigil_cost_sliver");
    call.player.pay("gold", prices[std::max(1, call.player.user()["sigil_pos"].toInt()) - 1].toInt());
    search(call);
}

// Lifts the player to the step on which rare sigils begin.
void searchForGems(Call& call)
{
    call.player.pay("gem", call.world.parsedSetting("sigilCost")[1].toInt());
    call.player.user().set("sigil_pos", 4);
    search(call);
}

int neededExp(const World& world, int quality, int level)
{
    return world.row("sigilLv", 310000 + 100 * quality + level)["exp"].toInt();
}

void feed(Call& call)
{
    Value sigil = call.player.find("role_sigil_list", call.sent["id"]);
    int exp = sigil["exp"].toInt(), level = sigil["level"].toInt();
    if (level >= HighestLevel)
        throw Refusal{"This sigil is at its top level."};
    for (const Value& id : call.sent["eat_ids"].items()) {
        const Value eaten = call.player.find("role_sigil_list", id);
        exp += eaten["level"].toInt() * 10 + call.world.row("sigil", eaten["sigil_id"])["eatExp"].toInt();
        call.player.remove("role_sigil_list", id);
    }
    const int quality = call.world.row("sigil", sigil["sigil_id"])["quality"].toInt();
    for (int needed; level < HighestLevel && exp > (needed = neededExp(call.world, quality, level)); ++level)
        exp -= needed;
    sigil.set("exp", exp);
    sigil.set("level", level);
    call.reply.set("change_sigil", sigil);
}

// --- Who wears them

Value placesOf(Player& player, const Value& hero)
{
    const Value worn = player.find("role_cardsigil_list", hero);
    if (!worn.isNull())
        return worn;
    const Value none = Value::object({{"id", hero.toInt()}, {"sigils", Value::list({0, 0, 0, 0, 0, 0, 0, 0})}});
    player.state["role_cardsigil_list"].push(none);
    return none;
}

void takeOff(const Player& player, const Value& id)
{
    Value sigil = player.find("role_sigil_list", id);
    if (sigil.isNull())
        return;
    sigil.set("role_card_id", "0");
    sigil.set("placeid", -1);
}

void mount(Call& call)
{
    Value places = placesOf(call.player, call.sent["card_id"])["sigils"];
    const int place = call.sent["index"].toInt();
    takeOff(call.player, places[place]);
    Value sigil = call.player.find("role_sigil_list", call.sent["mount_id"]);
    places.set(place, sigil["id"]);
    sigil.set("role_card_id", call.sent["card_id"].text());
    sigil.set("placeid", place);
    call.reply.set("mount_sigil", sigil);
}

void unmount(Call& call)
{
    const Value sigil = call.player.find("role_sigil_list", call.sent["unmount_id"]);
    const Value worn = placesOf(call.player, sigil["role_card_id"]);
    worn["sigils"].set(sigil["placeid"].toInt(), 0);
    takeOff(call.player, sigil["id"]);
    call.reply.set("role_card_sigil", worn);
    call.reply.set("unmount_sigil", Value::object({{"id", sigil["id"]}}));
}

const Commands commands{
    {"sigil/getSigil", searchForSilver},
    {"sigil/toGemPoint", searchForGems},
    {"sigil/eat", feed},
    {"sigil/mount", mount},
    {"sigil/unmount", unmount},
};

}
