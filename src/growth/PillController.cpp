#include "growth/PillController.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "core/records/ItemObject.h"

void PillController::eat(const std::string& hero, const Value& pill)
{
    call(
        "pill/pill",
        [](const Value& reply) {
            if (reply["pill"].empty())
                return endAsRefused();
            const auto pills = make<RolePillObject>(reply["pill"]);
            DataModel::roleCardPill.set(std::to_string(pills->id), pills);
            if (const auto card = DataModel::roleCardList[pills->id].as<CardObject>())
                card->pillModel = pills;
            ItemObject::reduceNum(reply["remove_item"]);
        },
        Value::object({{"card_id", hero}, {"item_id", pill["id"].toInt()}, {"pill_type", pill["pillType"].text()}}));
}
