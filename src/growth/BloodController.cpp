#include "growth/BloodController.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/CardObject.h"
#include "core/records/ItemObject.h"

void BloodController::Blood_refresh(const std::string& hero, int place)
{
    call(
        "blood/refresh",
        [](const Value& reply) {
            if (const int stones = reply["bagChange"].toInt(); stones > 0)
                ItemObject::reduceNum(BloodStone, stones);
            if (reply["card_blood"].isObject()) {
                const auto blood = make<BloodObject>(reply["card_blood"]);
                DataModel::roleBloodList.set(std::to_string(blood->id), blood);
                if (const auto card = DataModel::roleCardList[blood->id].as<CardObject>())
                    card->blood = blood;
            }
            hub().noteChange("roleItemList");
        },
        Value::object({{"card_id", hero}, {"index", place}}));
}
