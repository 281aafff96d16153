#include "growth/SkillController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "growth/SkillPlaces.h"

namespace {

enum Text { LevelledUp = 12002, Grown = 12003, PlaceOpen = 12100 };

// A scroll may have moved from one place to another, so all of them count.
void takePlaces(const Value& reply)
{
    const Value changes = reply["change_card"];
    BagUtil::changeCard(
        changes["id"], changes, {"role_InitiativeSkill_id", "role_PassiveSkill_id", "role_SecondPassive_id"});
}

void takeFedSkill(const Value& before, const Value& fed)
{
    if (!stage().isInGuide)
        stage().addMsgBoxWarnPanel(
            getText(before["level"].toInt() < fed["level"].toInt() ? LevelledUp : Grown), Toast::Fading);
    Value record = fed.copy();
    record.set("role_card_id", before["role_card_id"]);
    BagUtil::putSkillRecord(record);
}

} // namespace

void SkillController::combine(const Value& skill, const Value& heroes)
{
    const auto take = [skill, heroes = heroes.copy()](const Value& reply) {
        const Value before = DataModel::roleSkillList[skill];
        if (const Value fed = reply["skill_level"]; !fed.empty()) {
            BagUtil::deleteCards(heroes);
            takeFedSkill(before, fed);
        }
        BagUtil::releaseEquipment(reply["ret_equips"]);
        BagUtil::changeCard(before["role_card_id"], reply["change_card"], {"level", "exp"});
    };
    call("skill/eat", take, Value::object({{"ids", heroes.copy()}, {"skill_id", skill.toInt()}}));
}

void SkillController::getCardSkill(const Value& hero)
{
    const auto take = [](const Value& reply) {
        const Value owner = reply["curheroid"];
        if (!owner.isSet())
            return;
        std::vector<Value> skills;
        for (const Value& learned : reply["skill_list"].items()) {
            Value record = learned.copy();
            record.set("role_card_id", owner); // the server leaves it out
            BagUtil::putSkillRecord(record);
            skills.push_back(DataModel::roleSkillList[record["id"]]);
        }
        openSkillList(DataModel::roleCardList[owner], SkillPlace::Slay, skills);
    };
    call("skill/getCardSkill", take, Value::object({{"cid", hero.text()}}));
}

void SkillController::setCardSkill(const Value& hero, const Value& skill)
{
    const auto take = [](const Value& reply) {
        const Value changes = reply["change_card"];
        BagUtil::changeCard(changes["id"], changes, {"role_skill_id"});
    };
    call("skill/setCardSkill", take, Value::object({{"cid", hero.text()}, {"sid", skill.toInt()}}));
}

void SkillController::setCardActPasSkill(const Value& hero, const Value& scroll, std::string_view place)
{
    call("skill/setCardActPasSkill", takePlaces,
        Value::object({{"cid", hero.text()}, {"sid", scroll.toInt()}, {"skillType", place}}));
}

void SkillController::DownCardActPasSkill(const Value& hero, std::string_view place)
{
    call("skill/downCardActPasSkill", takePlaces, Value::object({{"cid", hero.text()}, {"skillType", place}}));
}

void SkillController::unLock(const Value& hero, const Value& cost)
{
    const auto take = [cost](const Value& reply) {
        if (!reply["unLockId"].isSet())
            return endAsRefused();
        BagUtil::consumeItems(cost);
        BagUtil::changeCard(
            reply["unLockId"], Value::object({{"role_SecondPassive_state", 1}}), {"role_SecondPassive_state"});
        stage().addMsgboxPanel(getText(PlaceOpen), Box::Ok);
    };
    call("skill/unLock", take, Value::object({{"id", hero.text()}}));
}
