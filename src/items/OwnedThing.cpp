#include "items/OwnedThing.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "core/records/EquipObject.h"
#include "core/records/JewelObject.h"
#include "core/records/SummonObject.h"

Ref<GameFrame> ownedFrame(const Value& owned, OnTap onTap)
{
    if (owned.as<CardObject>())
        return heroFrame(owned, HeroFrame::Small, onTap);
    if (owned.as<SummonObject>())
        return summonFrame(owned, onTap);
    if (const auto piece = owned.as<EquipObject>()) {
        auto frame = frameOf(piece->equip_id, onTap);
        frame->addEquipID(piece->id);
        return frame;
    }
    if (const auto jewel = owned.as<JewelObject>()) {
        auto frame = frameOf(jewel->jewel_id, onTap);
        frame->addJewelID(jewel->id);
        return frame;
    }
    return frameOf(owned["id"], onTap);
}

std::string ownedName(const Value& owned)
{
    if (const auto piece = owned.as<EquipObject>())
        return DataModel::equipList[piece->equip_id]["name"].text() + "  +" + std::to_string(piece->refine_level)
            + "  A+ " + std::to_string(piece->juexing_level);
    if (const auto jewel = owned.as<JewelObject>())
        return DataModel::jewelList[jewel->jewel_id]["name"].text();
    if (owned.as<CardObject>() || owned.as<SummonObject>())
        return owned["name"].text();
    return DataModel::itemList[owned["id"]]["name"].text();
}

std::vector<Value> wornBy(const Value& hero)
{
    std::vector<Value> pieces = DataModel::roleEquipList.items();
    std::erase_if(pieces, [&](const Value& piece) { return !piece["role_card_id"].same(hero); });
    return pieces;
}
