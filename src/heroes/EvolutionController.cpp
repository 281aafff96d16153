#include "heroes/EvolutionController.h"

#include "core/BagUtil.h"
#include "core/Hub.h"
#include "core/records/CardObject.h"

void EvolutionController::evolution(const Value& ownedCard)
{
    const auto take = [ownedCard](const Value& reply) {
        if (tellsNothing(reply, {"cardModel", "skillModel", "cardCost", "itemCost"}))
            return endAsRefused();
        BagUtil::deleteCards(reply["cardCost"]);
        BagUtil::consumeItems(reply["itemCost"]);
        if (const auto card = BagUtil::changeCard(ownedCard, reply["cardModel"], {"evo_level", "role_skill_id"})) {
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
        if (tellsNothing(reply, {"cardModel", "skillModel", "cardCost", "itemCost"}))
            return endAsRefused();
        BagUtil::deleteCards(reply["cardCost"]);
        BagUtil::consumeItems(reply["itemCost"]);
        if (const auto card
            = BagUtil::changeCard(ownedCard, reply["cardModel"], {"break_level", "role_skill_id", "role_curSkin"}))
            card->setName();
        BagUtil::put(reply["skillModel"], RewardForm::One, BagUtil::putSkillRecord);
    };
    call("break/breakup", take, Value::object({{"card_id", ownedCard.text()}}));
}

void EvolutionController::zuheevolution(const Value& ownedCard)
{
    const auto take = [ownedCard](const Value& reply) {
        if (tellsNothing(reply, {"cardModel", "skin", "itemCost"}))
            return endAsRefused();
        BagUtil::consumeItems(reply["itemCost"]);
        if (const auto card = BagUtil::changeCard(ownedCard, reply["cardModel"], {"card_id", "role_skill_id"}))
            card->name = card->heroRow()["name"].text();
        BagUtil::setSpecialSkins(reply["skin"]);
    };
    call("card/groupEvo", take, Value::object({{"id", ownedCard.text()}}));
}
