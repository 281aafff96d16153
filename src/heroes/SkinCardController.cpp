#include "heroes/SkinCardController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"

namespace {

Value fieldsOf(const Value& ownedCard, const Value& look)
{
    return Value::object({{"card_uid", ownedCard.text()}, {"skinId", look}});
}

} // namespace

void SkinCardController::buySPSkin(const Value& ownedCard, const Value& look)
{
    const Value hero = DataModel::roleCardList[ownedCard]["card_id"];
    const auto take = [hero](const Value& reply) {
        if (reply["newSkin"].isSet())
            BagUtil::setSpecialSkins(Value::list({Value::object({{"id", hero}, {"special", reply["newSkin"]}})}));
        BagUtil::put(reply["newSkill"], RewardForm::One, BagUtil::putSkillRecord);
    };
    call("skin/specialSkin", take, fieldsOf(ownedCard, look));
}

void SkinCardController::useCurChooseSkin(const Value& ownedCard, const Value& look)
{
    const auto take = [ownedCard](const Value& reply) {
        BagUtil::put(reply["newSkill"], RewardForm::One, BagUtil::putSkillRecord);
        const Value worn = reply["skinChange"];
        const bool isTold = worn.looksLikeNumber(); // else he keeps the look that the player has chosen
        if (!isTold && !worn.isNull() && !worn.isText())
            return endAsRefused();
        if (Value card = DataModel::roleCardList[ownedCard]; isTold && !card.isNull()) {
            card.set("curSkin", worn);
            hub().noteChange("roleCardList");
        }
    };
    call("skin/useSkin", take, fieldsOf(ownedCard, look));
}
