#pragma once

#include "engine/data/Value.h"

#include <initializer_list>
#include <string>
#include <string_view>

class CardObject;

// How a key of a reply holds its records.
enum class RewardForm {
    One, // the record itself
    First, // a list, or an object by place, of which only the first counts
    List,
    Wrapped, // a list of lists
};

// Takes what replies give to the player into his tables, and what they cost out of them. Records carry
// the new state, so a stack of 7 replaces one of 3. The screen that shows a changed table hears of it by
// itself, once after the reply: dataChanged("roleItemList").
//
//     BagUtil::put(data["bag_change"], RewardForm::List, BagUtil::putItemRecord);
namespace BagUtil {

void put(const Value& records, RewardForm form, void (*putRecord)(const Value& record));

void putItemRecord(const Value& record);
void putEquipRecord(const Value& record); // who wears the piece gets its new state too
void putEquipWearer(const Value& record); // only who wears it: `id`, `role_card_id`, `use_flg`
void putJewelRecord(const Value& record);
void putCardRecord(const Value& record);
void putCardUpdate(const Value& update); // a card with all that belongs to it
void putSkillRecord(const Value& record); // a hero's slay skill
void putSummonRecord(const Value& record);
void putSummonSkillRecord(const Value& record);
void putScrollRecord(const Value& record);
void putItemCount(const Value& record); // only the count of a stack that is held
void putGoodsRecord(const Value& record); // an item, a piece of equipment, a jewel or a card

// Writes these columns of a reply, as far as it has them, into a record that stays.
void change(Value record, const Value& changes, std::initializer_list<const char*> columns);
// The same for a hero. Null when he has gone, or the reply tells nothing of him.
Ref<CardObject> changeCard(const Value& ownedCard, const Value& changes, std::initializer_list<const char*> columns);

void addItems(const Value& counts); // {item id: count}
void addScrollPieces(const Value& pairs); // [[piece id, count], ...]
void setSpecialSkins(const Value& skins);

void consumeItems(const Value& counts); // {item id: count}; what is no item stays
void releaseEquipment(const Value& ownedIds); // takes the pieces off those who wear them
void deleteCards(const Value& ownedIds);
void removeRecords(Value& table, const Value& ownedIds);

// The result of a battle or a sweep: heroes with new experience, loot, and heroes won.
void takeFightResult(const Value& result);

// --- What the player reads about it.

// The name of anything that can be an award; empty for what is none.
std::string awardName(const Value& id);

// "Rice Ball x3,Lamp Oil x1,": an entry for each award that has a name. `awards` is an object {id: count}
// or {id: record}, or a list of rows with `id` and `count` or `num`.
std::string awardText(const Value& awards, std::string_view beforeCount = " x", std::string_view afterCount = ",");
std::string withoutLastSeparator(std::string text);

// The awards of a reply with equal ones put together: "card" for its heroes, "awardRes" for the rest.
Value checkdata(const Value& reply, std::string_view kind);

// Takes all that a used item has given, and answers what to tell the player about it.
std::string takeItemAwards(const Value& reply);

}
