// What becomes of a piece of equipment in the fire: it awakens, or is smelted into a better one.

#include "Game.h"

#include <algorithm>

namespace {

constexpr int LostLevels = 5;

int levelAfter(const Value& piece)
{
    return std::max(0, piece["level"].toInt() - LostLevels);
}

bool hasJewels(const Value& piece)
{
    const auto sockets = piece["jewel_id"].items();
    return std::ranges::any_of(sockets, &Value::truthy);
}

// Takes away `count` copies that nobody wears, and answers their ids. Jewels never go with them.
std::vector<Value> useUpCopies(Call& call, const Value& kind, int count, bool onlyPlain)
{
    const int highest = call.player.user()["level"].toInt();
    std::vector<Value> used;
    for (const Value& piece : call.player.state["equipment_list"].items()) {
        if (static_cast<int>(used.size()) == count)
            break;
        const bool isPlain = piece["juexing_level"].toInt() == 0 && piece["level"].toInt() <= highest;
        if (piece["equip_id"].same(kind) && !piece["role_card_id"].truthy() && !hasJewels(piece)
            && (isPlain || !onlyPlain))
            used.push_back(piece["id"]);
    }
    if (static_cast<int>(used.size()) < count)
        throw Refusal{"Take the jewels out of your spare pieces first."};
    for (const Value& id : used)
        call.player.remove("equipment_list", id);
    return used;
}

Value payMaterials(Call& call, const Value& materials, bool onlyPlainCopies)
{
    Value used = Value::list();
    for (const auto& [thing, count] : materials.entries()) {
        if (kindOf(thing) != Kind::Equipment) {
            call.player.pay(thing, count.toInt());
            continue;
        }
        for (const Value& id : useUpCopies(call, thing, count.toInt(), onlyPlainCopies))
            used.push(id);
    }
    return used;
}

void awaken(Call& call)
{
    Value piece = call.player.find("equipment_list", call.sent["equip_id"]);
    const int next = piece["juexing_level"].toInt() + 1;
    const Value way = call.world.row("equipBreak", call.world.row("equip", piece["equip_id"])["breakId"]);
    if (way["juexingcost"][next].isNull())
        throw Refusal{"This piece cannot awaken any further."};
    call.reply.set("equipCost", payMaterials(call, way["juexingcost"][next], true));
    piece.set("juexing_level", next);
    piece.set("level", levelAfter(piece));
    call.reply.set("equipModel", piece);

    Value jewels = Value::list();
    for (const Value& jewel : piece["jewel_id"].items())
        if (jewel.truthy())
            jewels.push(call.player.find("jewel_list", jewel));
    call.reply.set("jewelList", jewels);
}

// The better piece is a new one, and goes to the same hero with the same jewels.
void smelt(Call& call)
{
    const Value piece = call.player.find("equipment_list", call.sent["id"]);
    const Value row = call.world.row("equip", piece["equip_id"]);
    if (!row["combine"].truthy())
        throw Refusal{"Nothing better can be made of this piece."};
    call.reply.set("remove_equip_ids", payMaterials(call, row["needItem"], false));
    call.player.remove("equipment_list", piece["id"]);
    const Value better = call.player.addEquipment(call.world,
        Value::object({{"equip_id", row["combine"]}, {"role_card_id", piece["role_card_id"]},
            {"level", levelAfter(piece)}, {"jewel_id", piece["jewel_id"]}}));
    call.reply.set("equip_change", Value::list({better}));
}

const Commands commands{
    {"break/equipBreakup", awaken},
    {"equipment/combine", smelt},
};

}
