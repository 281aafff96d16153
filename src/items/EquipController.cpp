#include "items/EquipController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/EquipObject.h"

namespace {

constexpr int ReallySell = 10026; // text
constexpr int StrengthStep = 20; // of the tutorial

void removePieces(const Value& ids)
{
    BagUtil::releaseEquipment(ids);
    BagUtil::removeRecords(DataModel::roleEquipList, ids);
}

}

void EquipController::takeup(const Value& fields)
{
    const auto store = [](const Value& reply) {
        BagUtil::put(reply["unmount_equip"], RewardForm::List, BagUtil::putEquipWearer);
        BagUtil::put(reply["mount_equip"], RewardForm::One, BagUtil::putEquipWearer);
    };
    call("equipment/mount", store, fields.copy());
}

void EquipController::putdown(const Value& fields)
{
    const auto store
        = [](const Value& reply) { BagUtil::put(reply["unmount_equip"], RewardForm::One, BagUtil::putEquipWearer); };
    call("equipment/unmount", store, fields.copy());
}

void EquipController::strength(const Value& fields)
{
    const auto goOn = [] { hub().passGuideStep(StrengthStep, StrengthStep + 1); };
    failed = goOn; // the piece may have reached its limit, though the reply got lost
    const auto store = [goOn](const Value& reply) {
        const Value changed = reply["strong_equip"];
        if (changed.empty())
            return endAsRefused();
        if (const auto piece = DataModel::roleEquipList[changed["id"]].as<EquipObject>())
            piece->setField("level", changed["level"]);
        hub().noteChange("roleEquipList");
        goOn();
    };
    call("equipment/strong", store, fields.copy());
}

void EquipController::refine(const Value& fields)
{
    const auto store = [](const Value& reply) {
        const Value changed = reply["refine_equip"];
        const auto piece = DataModel::roleEquipList[changed["id"]].as<EquipObject>();
        if (!piece)
            return;
        BagUtil::change(piece, changed, {"refine_level", "refine_count"});
        Value stones = Value::object();
        DataModel::equipList[piece->equip_id]["refineItem"].each(
            [&](std::string_view stone, const Value&) { stones.set(stone, reply["del_number"]); });
        BagUtil::consumeItems(stones);
        hub().noteChange("roleEquipList");
    };
    call("equipment/refine", store, fields.copy());
}

void EquipController::JuexingEquip(const Value& fields)
{
    call(
        "break/equipBreakup",
        [id = fields["equip_id"]](const Value& reply) {
            if (tellsNothing(reply, {"equipModel", "jewelList", "equipCost"}))
                return endAsRefused();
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
            if (tellsNothing(reply, {"equip_change", "remove_equip_ids"}))
                return endAsRefused();
            BagUtil::consumeItems(DataModel::equipList[DataModel::roleEquipList[id]["equip_id"]]["needItem"]);
            removePieces(reply["remove_equip_ids"]);
            removePieces(Value::list({id}));
            BagUtil::put(reply["equip_change"], RewardForm::List, BagUtil::putEquipRecord);
        },
        fields.copy());
}

void EquipController::sell(const Value& fields)
{
    const auto order = [self = Ref<EquipController>(this), fields = fields.copy()] {
        const auto part = [id = fields["id"]](const Value&) { removePieces(Value::list({id})); };
        self->call("equipment/sell", part, fields);
    };
    stage().addMsgboxPanel(getText(ReallySell), Box::YesNo, order);
}
