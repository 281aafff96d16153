// Jewels: set into equipment and taken out again, and fed to one of them.

#include "Game.h"

namespace {

constexpr int EatenPart = 4; // a jewel gives one part in so many of what its own level needs

Value socketsAfter(Call& call, const Value& jewel, bool isSet)
{
    Value piece = call.player.find("equipment_list", call.sent["id"]);
    Value sockets = piece["jewel_id"].copy();
    // The player may not know of the jewel that lies there: the reply to its order got lost.
    if (Value before = call.player.find("jewel_list", sockets[jewel["jewel_type"].toInt()]); !before.isNull())
        before.set("jewel_use", false);
    sockets.set(jewel["jewel_type"].toInt(), isSet ? jewel["id"] : Value(0));
    piece.set("jewel_id", sockets);
    Value(jewel).set("jewel_use", isSet);
    return Value::object({{"id", piece["id"]}, {"jewel_id", sockets}});
}

void mount(Call& call)
{
    const Value jewel = call.player.find("jewel_list", call.sent["jewl_id"]);
    call.reply.set("mount_equip", socketsAfter(call, jewel, true));
    call.reply.set("mount_jewel", jewel);
}

void unmount(Call& call)
{
    const Value jewel = call.player.find("jewel_list", call.sent["jewl_id"]);
    call.reply.set("unmount_equip", socketsAfter(call, jewel, false));
    call.reply.set("unmount_jewel", jewel);
}

// The row of a jewel's next level has the next id.
void feed(Call& call)
{
    const Value needed = call.world.parsedSetting("jewelExp");
    const int highest = static_cast<int>(needed.size());
    Value jewel = call.player.find("jewel_list", call.sent["id"]);
    int level = jewel["jewel_level"].toInt(), exp = jewel["jewel_exp"].toInt();
    const int before = level;
    for (const Value& id : call.sent["eat_ids"].items()) {
        if (!id.truthy())
            continue;
        exp += needed[call.player.find("jewel_list", id)["jewel_level"].toInt() - 1].toInt() / EatenPart;
        call.player.remove("jewel_list", id);
    }
    for (; level < highest && exp >= needed[level - 1].toInt(); ++level)
        exp -= needed[level - 1].toInt();
    jewel.set("jewel_level", level);
    jewel.set("jewel_exp", level < highest ? exp : 0);
    jewel.set("jewel_id", jewel["jewel_id"].toInt() + level - before);
    call.reply.set("change_jewel", jewel);
    call.reply.set("caneat_jewel", call.sent["eat_ids"]);
}

const Commands commands{
    {"jewel/mount", mount},
    {"jewel/unmount", unmount},
    {"jewel/eat", feed},
};

}
