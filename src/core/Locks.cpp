#include "core/Locks.h"

#include "core/BaseController.h"
#include "core/DataModel.h"
#include "core/Hub.h"

namespace {

void toggle(const char* command, const char* idField, const Value& id, const Value& table, const char* tableName)
{
    make<BaseController>()->call(
        command,
        [&table, tableName](const Value& reply) {
            const Value state = reply["card_ret"];
            if (Value owned = table[state["id"]]; !owned.isNull())
                owned.set("lock", state["lock"]);
            hub().noteChange(tableName);
        },
        Value::object({{idField, id}}));
}

} // namespace

void cardLock(const Value& ownedCard)
{
    toggle("card/lockCard", "card_id", ownedCard, DataModel::roleCardList, "roleCardList");
}

void summonLock(const Value& ownedSummon)
{
    toggle("summon/lockSummon", "summon_id", ownedSummon, DataModel::rolesummonlist, "rolesummonlist");
}
