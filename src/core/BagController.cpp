#include "core/BagController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/records/ItemObject.h"

namespace {

// Takes a used item out of the bag, and `uses` times what it needs besides. Who has bought what was
// missing holds less than that.
void useUp(const Value& item, int count, int uses)
{
    if (count <= 0)
        return;
    ItemObject::reduceNum(item, count);
    DataModel::itemList[item]["need"].each(
        [uses](std::string_view id, const Value& need) { ItemObject::reduceNum(id, need.toInt() * uses); });
}

void tellAwards(const Value& reply)
{
    if (const std::string awards = BagUtil::takeItemAwards(reply); !awards.empty())
        stage().addMsgboxPanel(awards, Box::Ok);
}

// A kind that is used up stays in the stock, empty.
void addSouls(const Value& soul, int count)
{
    const double left = DataModel::roleSoulList[soul].toNumber() + count;
    DataModel::roleSoulList.set(soul.text(), left > 0 ? Value(left) : Value());
    hub().noteChange("roleSoulList");
}

void removeSold(std::string_view type, const Value& ids)
{
    if (type == "card") {
        BagUtil::deleteCards(ids);
    } else if (type == "summon") {
        Value skills = Value::list();
        for (const Value& summon : ids.items())
            skills.push(DataModel::rolesummonlist[summon]["summon_skill_id"]);
        BagUtil::removeRecords(DataModel::rolesummonskilllist, skills);
        BagUtil::removeRecords(DataModel::rolesummonlist, ids);
    } else if (type == "equip") {
        BagUtil::releaseEquipment(ids);
        BagUtil::removeRecords(DataModel::roleEquipList, ids);
    } else {
        BagUtil::removeRecords(DataModel::roleItemList, ids);
    }
}

} // namespace

void BagController::useItem(const Value& fields)
{
    const Value item = fields["item_id"];
    call(
        "item/useitem",
        [item](const Value& reply) {
            const int count = reply["useCount"].toInt();
            useUp(item, count, count);
            tellAwards(reply);
        },
        fields.deepCopy());
}

// The goods are the player's from now on, however he leaves their reveal.
void BagController::openBox(const Value& fields)
{
    const Value box = fields["item_id"];
    call(
        "item/useitem",
        [box](const Value& reply) {
            if (tellsNothing(reply,
                    {"useCount", "awardRes", "card_model", "item_awards", "equipment_awards", "jewel_awards",
                        "scroll_awards", "summon_model", "skill", "skin"}))
                return endAsRefused();
            const int count = reply["useCount"].toInt();
            useUp(box, count, count);
            BagUtil::takeItemAwards(reply);
        },
        fields.deepCopy());
}

void BagController::useSelectBoxItem(const Value& fields)
{
    const Value box = fields["item_id"];
    call(
        "item/getitem",
        [box](const Value& reply) {
            useUp(box, reply["useCount"].toInt(), 0);
            tellAwards(reply);
        },
        fields.deepCopy());
}

void BagController::learnSkill(const Value& fields)
{
    const Value book = fields["item_id"];
    call(
        "item/useitem",
        [book](const Value& reply) {
            useUp(book, reply["useCount"].toInt(), 1);
            tellAwards(reply);
            hub().noteChange("roleScrollList"); // its screen lists the books, too
        },
        fields.deepCopy());
}

void BagController::combineItem(const Value& fields)
{
    call(
        "item/combineItem",
        [piece = fields["id"]](const Value& reply) {
            const Value made = reply["equip_change"], taken = reply["needItem"];
            BagUtil::put(made, RewardForm::List, BagUtil::putEquipRecord);
            // Not every server tells what it has taken for a piece: then it is what the recipe says.
            const bool isUntold = !made.empty() && !taken.isSet();
            BagUtil::consumeItems(isUntold ? DataModel::equipList[piece]["needCombineItem"] : taken);
        },
        fields.deepCopy());
}

void BagController::groupSell(const Value& fields)
{
    const Value sold = fields.deepCopy();
    call(
        "item/groupSell", [sold](const Value&) { removeSold(sold["type"].text(), sold["item_ids"]); }, sold.copy());
}

void BagController::soulChange(const Value& fields)
{
    const Value hero = fields["card_id"], soul = fields["soul_id"];
    call(
        "item/soulChange",
        [hero, soul](const Value& reply) {
            if (!reply["result"].isSet())
                return;
            addSouls(soul, -1);
            DataModel::roleSoulInfoList.set(hero.text(), reply["info"]);
        },
        fields.deepCopy());
}

void BagController::resolveCard(const Value& fields)
{
    const Value hero = fields["card_id"];
    call(
        "item/resolveCard",
        [hero](const Value& reply) {
            if (DataModel::soulList[reply["soul_id"]].isNull())
                return;
            BagUtil::releaseEquipment(reply["ret_equips"]);
            BagUtil::deleteCards(Value::list({hero}));
            addSouls(reply["soul_id"], reply["soul_count"].toInt());
        },
        fields.deepCopy());
}

void BagController::resolve(const Value& fields)
{
    const Value merged = fields["soul_id"].deepCopy();
    call(
        "item/soulMix",
        [merged](const Value& reply) {
            if (!reply["soul_id"].isSet())
                return endAsRefused();
            merged.each([](std::string_view, const Value& soul) { addSouls(soul, -1); });
            addSouls(reply["soul_id"], reply["soul_count"].toInt());
        },
        fields.deepCopy());
}
