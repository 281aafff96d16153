#include "items/JewelController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/EquipObject.h"

namespace {

// All sockets of the piece come with the reply.
void storeSockets(const Value& jewel, const Value& equip)
{
    BagUtil::put(jewel, RewardForm::One, BagUtil::putJewelRecord);
    if (const auto piece = DataModel::roleEquipList[equip["id"]].as<EquipObject>()) {
        piece->jewel_id = equip["jewel_id"];
        hub().noteChange("roleEquipList");
        hub().noteChange("roleCardList"); // the jewels count for who wears it
    }
}

}

void JewelController::jewel_mount(const Value& fields)
{
    call(
        "jewel/mount", [](const Value& reply) { storeSockets(reply["mount_jewel"], reply["mount_equip"]); },
        fields.copy());
}

void JewelController::jewel_unmount(const Value& fields)
{
    call(
        "jewel/unmount", [](const Value& reply) { storeSockets(reply["unmount_jewel"], reply["unmount_equip"]); },
        fields.copy());
}

void JewelController::jewel_eat(const Value& fields)
{
    call(
        "jewel/eat",
        [](const Value& reply) {
            if (reply["change_jewel"].empty())
                return endAsRefused();
            BagUtil::put(reply["change_jewel"], RewardForm::One, BagUtil::putJewelRecord);
            BagUtil::removeRecords(DataModel::roleJewelList, reply["caneat_jewel"]);
        },
        fields.copy());
}
