#include "items/EquipController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"

namespace {

void removePieces(const Value& ids)
{
    BagUtil::releaseEquipment(ids);
    BagUtil::removeRecords(DataModel::roleEquipList, ids);
}

}

void EquipController::JuexingEquip(const Value& fields)
{
    call(
        "break/equipBreakup",
        [id = fields["equip_id"]](const Value& reply) {
            if (reply.empty())
                return;
            const Value piece = DataModel::roleEquipList[id];
            const Value way = DataModel::equipBreakList[DataModel::equipList[piece["equip_id"]]["breakId"]];
            BagUtil::consumeItems(way["juexingcost"][piece["juexing_level"].toInt() + 1]);
            BagUtil::put(reply["equipModel"], RewardForm::One, BagUtil::putEquipRecord);
            BagUtil::put(reply["jewelList"], RewardForm::List, BagUtil::putJewelRecord);
            removePieces(reply["equipCost"]);
        },
        fields.copy());
}

// The better piece is a new one, under an id of its own.
void EquipController::combineEquip(const Value& fields)
{
    call(
        "equipment/combine",
        [id = fields["id"]](const Value& reply) {
            if (reply.empty())
                return;
            BagUtil::consumeItems(DataModel::equipList[DataModel::roleEquipList[id]["equip_id"]]["needItem"]);
            removePieces(reply["remove_equip_ids"]);
            removePieces(Value::list({id}));
            BagUtil::put(reply["equip_change"], RewardForm::List, BagUtil::putEquipRecord);
        },
        fields.copy());
}
