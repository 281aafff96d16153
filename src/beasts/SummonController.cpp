#include "beasts/SummonController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/SummonObject.h"

namespace {

void changeSummon(const Value& id, const Value& changes, std::initializer_list<const char*> columns)
{
    BagUtil::change(DataModel::rolesummonlist[id], changes, columns);
    if (const auto summon = DataModel::rolesummonlist[id].as<SummonObject>())
        summon->setName(summon->summon_id);
    hub().noteChange("rolesummonlist");
}

void changePlaces(const Value& hero, const Value& changes)
{
    BagUtil::change(DataModel::roleCardList[hero], changes, {"equip_summon", "summon_state"});
    hub().noteChange("roleCardList");
}

} // namespace

void SummonController::raise(const char* command, const Value& summon)
{
    const auto take = [](const Value& reply) {
        if (reply["change_summon"].empty())
            return;
        BagUtil::put(reply["change_summon"], RewardForm::One, BagUtil::putSummonRecord);
        BagUtil::put(reply["summonskillModel"], RewardForm::List, BagUtil::putSummonSkillRecord);
    };
    call(command, take, Value::object({{"summon_id", summon}}));
}

void SummonController::summonStar(const Value& summon)
{
    const auto take = [summon](const Value& reply) {
        if (tellsNothing(reply, {"summonModel", "itemCost"}))
            return endAsRefused();
        BagUtil::consumeItems(reply["itemCost"]);
        changeSummon(summon, reply["summonModel"], {"summon_break_level", "summon_star_level"});
    };
    call("summon/summonStar", take, Value::object({{"summon_id", summon}}));
}

void SummonController::evolution(const Value& summon)
{
    const auto take = [summon](const Value& reply) {
        if (tellsNothing(reply, {"summonModel", "summonskillModel", "itemCost"}))
            return endAsRefused();
        BagUtil::consumeItems(reply["itemCost"]);
        changeSummon(summon, reply["summonModel"], {"summon_evo_level", "summon_skill_id"});
        BagUtil::put(reply["summonskillModel"], RewardForm::One, BagUtil::putSummonSkillRecord);
    };
    call("summon/summonEvo", take, Value::object({{"summon_id", summon}}));
}

void SummonController::bind(const char* command, const Value& summon, const Value& hero, int place)
{
    const auto take = [hero](const Value& reply) {
        changePlaces(hero, reply["card_ret"]);
        for (const Value& bound : reply["summon_ret"].items())
            changeSummon(bound["id"], bound, {"summon_card_id", "summon_use_flg"});
    };
    call(command, take, Value::object({{"summon_id", summon}, {"card_id", hero}, {"pos", place}}));
}

void SummonController::uplockposition(const Value& hero)
{
    const auto take = [hero](const Value& reply) {
        changePlaces(hero, reply["cardChange"]);
        BagUtil::consumeItems(reply["itemCost"]);
    };
    call("summon/unlockPosition", take, Value::object({{"card_id", hero}}));
}
