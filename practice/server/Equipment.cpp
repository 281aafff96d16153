// Equipment: put on heroes and taken off, strengthened and refined.

#include "Game.h"

#include <algorithm>
#include <cmath>

namespace {

enum Strengthening { BySilver = 1, ByGems, ToPlayersLevel };

void wear(Value piece, const Value& hero)
{
    piece.set("role_card_id", hero);
    piece.set("use_flg", hero.truthy() ? 1 : 0);
}

// A hero wears one piece in each place; what he has there comes off. He may wear the piece already, when the
// reply to the first order was lost.
void mount(Call& call)
{
    const Value piece = call.player.find("equipment_list", call.sent["mount_id"]);
    const Value hero = call.player.find("card_list", call.sent["card_id"]);
    const Value wearer = piece["role_card_id"];
    if (piece.isNull() || hero.isNull() || (wearer.truthy() && !wearer.same(hero["id"])))
        throw Refusal{"Nobody can wear this now."};
    Value off = Value::list();
    for (const Value& other : call.player.state["equipment_list"].items())
        if (other["role_card_id"].same(hero["id"]) && other["type"].same(piece["type"])
            && !other["id"].same(piece["id"])) {
            wear(other, 0);
            off.push(other);
        }
    wear(piece, hero["id"]);
    call.reply.set("mount_equip", piece);
    call.reply.set("unmount_equip", off);
}

void unmount(Call& call)
{
    const Value piece = call.player.find("equipment_list", call.sent["unmount_id"]);
    wear(piece, 0);
    call.reply.set("unmount_equip", piece);
}

int silverFor(int level, int costBase)
{
    return static_cast<int>(costBase * std::pow(level, 5) / (level + 200)) + 100;
}

void strengthen(Call& call)
{
    Value piece = call.player.find("equipment_list", call.sent["id"]);
    const int costBase = call.world.row("equip", piece["equip_id"])["pureCost"].toInt();
    const int highest = call.player.user()["level"].toInt(), way = call.sent["type"].toInt();
    int level = piece["level"].toInt();
    if (way == ByGems) {
        call.player.pay("gem", level < highest ? costBase * (level / 10 + 1) * 2 : (level - highest + 1) * 10);
        ++level;
    } else {
        if (level >= highest)
            throw Refusal{"Only gems make it stronger now."};
        const int goal = way == ToPlayersLevel ? highest : level + 1;
        for (; level < goal; ++level)
            call.player.pay("gold", silverFor(level, costBase));
    }
    piece.set("level", level);
    call.reply.set("strong_equip", Value::object({{"id", piece["id"]}, {"level", level}}));
}

// Each stone gives one point. The last level takes no more.
void refine(Call& call)
{
    constexpr int automatically = 2;

    Value piece = call.player.find("equipment_list", call.sent["id"]);
    const Value needed = call.world.parsedSetting("refineExp");
    const int highest = static_cast<int>(needed.size());
    const Value stone = call.world.row("equip", piece["equip_id"])["refineItem"].entries().front().first;
    const int held = call.player.find("bag_list", stone)["num"].toInt();
    int level = piece["refine_level"].toInt(), points = piece["refine_count"].toInt(), used = 0;
    const int most = call.sent["type"].toInt() == automatically ? held : std::min(held, 1);
    while (used < most && level < highest) {
        ++used;
        if (++points >= needed[level].toInt()) {
            ++level;
            points = 0;
        }
    }
    if (used == 0)
        throw Refusal{"There are no stones left."};
    call.player.pay(stone, used);
    piece.set("refine_level", level);
    piece.set("refine_count", points);
    call.reply.set("refine_equip", piece);
    call.reply.set("del_number", used);
}

const Commands commands{
    {"equipment/mount", mount},
    {"equipment/unmount", unmount},
    {"equipment/strong", strengthen},
    {"equipment/refine", refine},
};

}
