#include "heroes/EvolutionController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/CardObject.h"

namespace {

// Writes these columns of the reply, as far as it has them, into the card that stays. Null when he has gone.
Ref<CardObject> changeCard(const Value& ownedCard, const Value& reply, std::initializer_list<const char*> columns)
{
    const auto card = DataModel::roleCardList[ownedCard].as<CardObject>();
    const Value changes = reply["cardModel"];
    if (!card || changes.isNull())
        return nullptr;
    for (const char* column : columns)
        if (changes.has(column))
            card->setField(column, changes[column]);
    hub().noteChange("roleCardList");
    return card;
}

} // namespace

void EvolutionController::evolution(const Value& ownedCard)
{
    const auto take = [ownedCard](const Value& reply) {
        BagUtil::deleteCards(reply["cardCost"]);
        BagUtil::consumeItems(reply["itemCost"]);
        if (const auto card = changeCard(ownedCard, reply, {"evo_level", "role_skill_id"})) {
            card->setCurSkin(card->curHeroConfig()["id"].toInt()); // the new form shows, whatever he wore
            card->setName();
        }
        BagUtil::put(reply["skillModel"], RewardForm::One, BagUtil::putSkillRecord);
        hub().passGuideStep(GuideStep, GuideStep + 1);
    };
    call("card/evolution", take, Value::object({{"card_id", ownedCard.text()}}));
}

void EvolutionController::breaklution(const Value& ownedCard)
{
    const auto take = [ownedCard](const Value& reply) {
        BagUtil::deleteCards(reply["cardCost"]);
        BagUtil::consumeItems(reply["itemCost"]);
        if (const auto card = changeCard(ownedCard, reply, {"break_level", "role_skill_id", "role_curSkin"}))
            card->setName();
        BagUtil::put(reply["skillModel"], RewardForm::One, BagUtil::putSkillRecord);
    };
    call("break/breakup", take, Value::object({{"card_id", ownedCard.text()}}));
}

void EvolutionController::zuheevolution(const Value& ownedCard)
{
    const auto take = [ownedCard](const Value& reply) {
        BagUtil::consumeItems(reply["itemCost"]);
        if (const auto card = changeCard(ownedCard, reply, {"card_id", "role_skill_id"}))
            card->name = card->heroRow()["name"].text();
        BagUtil::setSpecialSkins(reply["skin"]);
    };
    call("card/groupEvo", take, Value::object({{"id", ownedCard.text()}}));
}
