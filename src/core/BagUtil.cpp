#include "core/BagUtil.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ObjectKind.h"
#include "core/TeamScore.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "core/records/ItemObject.h"
#include "core/records/JewelObject.h"
#include "core/records/MergedRecord.h"
#include "core/records/ScrollObject.h"
#include "core/records/SkillObject.h"
#include "core/records/SummonObject.h"

#include <array>
#include <map>

namespace {

enum Texts {
    Gem = 10015,
    Gold = 10016,
    Honor = 10017,
    Learned = 10020,
    Received = 10021,
    Energy = 10022,
    Point = 10023,
    ReceivedHeroes = 17065,
    Look = 18092,
    LineupPoint = 20001,
};

using Counts = std::map<std::string, int>; // of what comes one by one, by name

// "Ruby x3, Topaz"
std::string listOf(const Counts& things)
{
    std::string text;
    for (const auto& [name, count] : things)
        text += (text.empty() ? "" : ", ") + name + (count > 1 ? " x" + std::to_string(count) : "");
    return text;
}

// What has an id of its own also names its row in the tables. That counts first, since the own ids run on
// into the numbers of heroes and items.
ObjectKind kindOfRecord(const Value& record)
{
    constexpr std::pair<const char*, ObjectKind> rows[]
        = {{"equip_id", ObjectKind::Equip}, {"jewel_id", ObjectKind::Jewel}, {"card_id", ObjectKind::Card}};
    for (const auto& [column, kind] : rows)
        if (kindOfId(record[column]) == kind)
            return kind;
    const ObjectKind kind = kindOfId(record["id"]);
    if (kind == ObjectKind::Item || kind == ObjectKind::Card)
        return kind;
    return record["type"].same("card") ? ObjectKind::Card : ObjectKind::None;
}

// The screens that show the table redraw once the whole reply has been applied.
void noteChange(const Value& table)
{
    static constexpr std::pair<const Value*, const char*> names[] = {
        {&DataModel::roleItemList, "roleItemList"},
        {&DataModel::roleEquipList, "roleEquipList"},
        {&DataModel::roleJewelList, "roleJewelList"},
        {&DataModel::roleCardList, "roleCardList"},
        {&DataModel::rolesummonlist, "rolesummonlist"},
        {&DataModel::rolesummonskilllist, "rolesummonskilllist"},
        {&DataModel::roleScrollList, "roleScrollList"},
        {&DataModel::roleScrollPathList, "roleScrollPathList"},
        {&DataModel::roleSkinSPList, "roleSkinSPList"},
        {&DataModel::roleSigilList, "roleSigilList"},
    };
    for (const auto& [known, name] : names)
        if (known == &table)
            hub().noteChange(name);
}

// Takes a piece out of its wearer's list.
void takeOff(const Value& piece)
{
    if (const auto wearer = DataModel::roleCardList[piece["role_card_id"]].as<CardObject>()) {
        std::erase_if(wearer->equips, [&](const Ref<EquipObject>& worn) { return piece["id"].same(worn->id); });
        noteChange(DataModel::roleCardList);
    }
}

void putOn(const Ref<EquipObject>& piece)
{
    noteChange(DataModel::roleEquipList);
    if (const auto wearer = DataModel::roleCardList[piece->role_card_id].as<CardObject>()) {
        wearer->equips.push_back(piece);
        noteChange(DataModel::roleCardList);
    }
}

std::string nameOfHeroForm(const Value& hero)
{
    const Value form = DataModel::cardList[hero["id"]]["evoCardskin"][hero["evo"].toInt()];
    return DataModel::cardList[form]["name"].text();
}

Value mergedHeroes(const Value& heroes)
{
    Value counts = Value::object();
    heroes.each([&](std::string_view, const Value& hero) {
        const std::string id = hero["id"].text();
        counts.set(id, counts[id].toInt() + 1);
    });
    Value merged = Value::object();
    heroes.each([&](std::string_view, const Value& hero) {
        const std::string id = hero["id"].text();
        if (!merged.has(id)) // the first entry stands for all of them
            merged.set(id,
                Value::object({{"id", hero["id"]}, {"num", Value(hero["num"].toNumber() * counts[id].toInt()).text()},
                    {"evo", hero["evo"]}}));
    });
    return merged;
}

Value mergedAwards(const Value& awards)
{
    Value merged = Value::object();
    awards.each([&](std::string_view, const Value& award) {
        const std::string id = award["id"].text();
        const double sum = merged[id]["count"].toNumber() + award["count"].toNumber();
        merged.set(id, Value::object({{"id", award["id"]}, {"count", Value(sum).text()}}));
    });
    return merged;
}

// Those that a used item tells apart from its heroes.
Value shownAwards(const Value& reply)
{
    Value shown = Value::list();
    BagUtil::checkdata(reply, "awardRes").each([&](std::string_view, const Value& award) {
        const ObjectKind kind = kindOfId(award["id"]);
        if (kind != ObjectKind::Card && kind != ObjectKind::Honor && kind != ObjectKind::LineupPoint)
            shown.push(award);
    });
    return shown;
}

} // namespace

void BagUtil::put(const Value& records, RewardForm form, void (*putRecord)(const Value& record))
{
    const auto putIfThere = [&](const Value& record) {
        if (record.isObject() && !record.empty())
            putRecord(record);
    };
    if (form == RewardForm::One)
        putIfThere(records);
    else if (form == RewardForm::First)
        putIfThere(records[0]);
    else
        for (const Value& item : records.items())
            form == RewardForm::Wrapped ? put(item, RewardForm::List, putRecord) : putIfThere(item);
}

void BagUtil::putItemRecord(const Value& record)
{
    DataModel::roleItemList.set(
        record["id"].text(), mergedRecord<ItemObject>(record, DataModel::itemList[record["item_id"]]));
    noteChange(DataModel::roleItemList);
}

void BagUtil::putEquipRecord(const Value& record)
{
    const auto piece = mergedRecord<EquipObject>(
        record, DataModel::equipList[record["equip_id"]], {"id", "juexing_level", "jewel_id"});
    takeOff(DataModel::roleEquipList[piece->id]);
    DataModel::roleEquipList.set(piece->id, piece);
    putOn(piece);
}

void BagUtil::putEquipWearer(const Value& record)
{
    const auto piece = DataModel::roleEquipList[record["id"]].as<EquipObject>();
    if (!piece)
        return;
    takeOff(piece);
    piece->role_card_id = record["role_card_id"].toInt();
    piece->use_flg = record["use_flg"].toInt();
    putOn(piece);
}

void BagUtil::putJewelRecord(const Value& record)
{
    DataModel::roleJewelList.set(record["id"].text(),
        mergedRecord<JewelObject>(record, DataModel::jewelList[record["jewel_id"]], {"id", "jewel_use"}));
    noteChange(DataModel::roleJewelList);
}

void BagUtil::putCardRecord(const Value& record)
{
    const auto card = make<CardObject>(record);
    card->upValueBySkin();
    DataModel::roleCardList.set(card->id, card);
    // His skill doesn't come along, and without it nobody could be fed to him. It is that of his form.
    if (const int skill = card->role_skill_id; skill != 0 && DataModel::roleSkillList[skill].isNull())
        putSkillRecord(
            Value::object({{"id", skill}, {"skill_id", card->skill()}, {"level", 1}, {"role_card_id", card->id}}));
    markPlaces();
    noteChange(DataModel::roleCardList);
}

void BagUtil::putCardUpdate(const Value& update)
{
    CardObject::updateCard(update);
    markPlaces();
    noteChange(DataModel::roleCardList);
}

void BagUtil::putSkillRecord(const Value& record)
{
    DataModel::roleSkillList.set(record["id"].text(), make<SkillObject>(record));
}

void BagUtil::putSummonRecord(const Value& record)
{
    DataModel::rolesummonlist.set(record["id"].text(), make<SummonObject>(record));
    noteChange(DataModel::rolesummonlist);
}

void BagUtil::putSummonSkillRecord(const Value& record)
{
    DataModel::rolesummonskilllist.set(
        record["id"].text(), mergedRecord<SkillObject>(record, DataModel::summonskilllist[record["skill_id"]]));
    noteChange(DataModel::rolesummonskilllist);
}

void BagUtil::putScrollRecord(const Value& record)
{
    DataModel::roleScrollList.set(record["id"].text(), make<ScrollObject>(record));
    noteChange(DataModel::roleScrollList);
}

void BagUtil::putItemCount(const Value& record)
{
    if (Value stack = DataModel::roleItemList[record["id"]]; !stack.isNull()) {
        stack.set("num", record["num"]);
        noteChange(DataModel::roleItemList);
    }
}

void BagUtil::putGoodsRecord(const Value& record)
{
    switch (kindOfRecord(record)) {
    case ObjectKind::Equip:
        putEquipRecord(record);
        break;
    case ObjectKind::Item:
        putItemRecord(record);
        break;
    case ObjectKind::Jewel:
        putJewelRecord(record);
        break;
    case ObjectKind::Card:
        putCardRecord(record);
        break;
    default:
        break;
    }
}

void BagUtil::change(Value record, const Value& changes, std::initializer_list<const char*> columns)
{
    if (record.isNull())
        return;
    for (const char* column : columns)
        if (changes.has(column))
            record.set(column, changes[column]);
}

Ref<CardObject> BagUtil::changeCard(
    const Value& ownedCard, const Value& changes, std::initializer_list<const char*> columns)
{
    const auto card = DataModel::roleCardList[ownedCard].as<CardObject>();
    if (!card || changes.isNull())
        return nullptr;
    change(card, changes, columns);
    noteChange(DataModel::roleCardList);
    return card;
}

void BagUtil::addItems(const Value& counts)
{
    counts.each([](std::string_view id, const Value& count) {
        const double held = DataModel::roleItemList[id]["num"].toNumber();
        putItemRecord(Value::object({{"id", id}, {"item_id", id}, {"num", held + count.toNumber()}}));
    });
}

void BagUtil::addScrollPieces(const Value& pairs)
{
    pairs.each([](std::string_view, const Value& pair) {
        const std::string id = pair[0].text();
        Value held = DataModel::roleScrollPathList[id];
        if (held.isNull()) {
            held = Value::object({{"id", pair[0]}, {"num", 0}, {"role_id", DataModel::userObject->id}});
            DataModel::roleScrollPathList.set(id, held);
        }
        held.set("num", held["num"].toNumber() + pair[1].toNumber());
        noteChange(DataModel::roleScrollPathList);
    });
}

void BagUtil::setSpecialSkins(const Value& skins)
{
    skins.each([](std::string_view, const Value& skin) {
        DataModel::roleSkinSPList.set(skin["id"].text(), skin["special"]);
        noteChange(DataModel::roleSkinSPList);
        DataModel::roleCardList.each([&](std::string_view, const Value& card) {
            if (const auto hero = card.as<CardObject>(); hero && skin["id"].same(hero->card_id))
                hero->upValueBySkin();
        });
    });
}

void BagUtil::consumeItems(const Value& counts)
{
    counts.each([](std::string_view id, const Value& count) {
        if (kindOfId(id, true) == ObjectKind::Item)
            ItemObject::reduceNum(id, count.toInt());
    });
}

void BagUtil::releaseEquipment(const Value& ownedIds)
{
    ownedIds.each([](std::string_view, const Value& id) {
        if (const auto piece = DataModel::roleEquipList[id].as<EquipObject>()) {
            takeOff(piece);
            piece->resetEquip();
            noteChange(DataModel::roleEquipList);
        }
    });
}

void BagUtil::deleteCards(const Value& ownedIds)
{
    ownedIds.each([](std::string_view, const Value& id) {
        if (const auto card = DataModel::roleCardList[id].as<CardObject>())
            card->deleteCard();
    });
}

void BagUtil::removeRecords(Value& table, const Value& ownedIds)
{
    ownedIds.each([&](std::string_view, const Value& id) { table.remove(id.text()); });
    noteChange(table);
}

void BagUtil::takeFightResult(const Value& result)
{
    result["card_list"].each([](std::string_view, const Value& change) {
        if (Value hero = DataModel::roleCardList[change["id"]]; !hero.isNull()) {
            hero.set("exp", change["exp"]);
            hero.set("level", change["level"]);
            noteChange(DataModel::roleCardList);
        }
    });
    put(result["bag_change"], RewardForm::List, putItemRecord);
    put(result["equip_change"], RewardForm::List, putEquipRecord);
    put(result["card_change"], RewardForm::List, putCardUpdate);
}

std::string BagUtil::awardName(const Value& id)
{
    switch (kindOfId(id)) {
    case ObjectKind::Card:
        return DataModel::cardList[id]["name"].text();
    case ObjectKind::Equip:
        return DataModel::equipList[id]["name"].text();
    case ObjectKind::ScrollPiece:
        return DataModel::scrollPathList[id]["name"].text();
    case ObjectKind::Jewel:
        return DataModel::jewelList[id]["name"].text();
    case ObjectKind::Item:
        return DataModel::itemList[id]["name"].text();
    case ObjectKind::Gold:
        return getText(Gold);
    case ObjectKind::Gem:
        return getText(Gem);
    case ObjectKind::Energy:
        return getText(Energy);
    case ObjectKind::Point:
        return getText(Point);
    case ObjectKind::Honor:
        return getText(Honor);
    case ObjectKind::LineupPoint:
        return getText(LineupPoint);
    case ObjectKind::None:
        break;
    }
    return {};
}

std::string BagUtil::awardText(const Value& awards, std::string_view beforeCount, std::string_view afterCount)
{
    std::string text;
    awards.each([&](std::string_view key, const Value& award) {
        const std::string name = awardName(award.has("id") && !awards.isObject() ? award["id"] : Value(key));
        if (name.empty())
            return;
        const bool isRow = award.has("num") || award.isObject();
        const Value count = award.has("count") ? award["count"] : isRow ? Value(award["num"].toInt()) : award;
        text.append(name).append(beforeCount).append(count.text()).append(afterCount);
    });
    return text;
}

std::string BagUtil::withoutLastSeparator(std::string text)
{
    constexpr std::array<std::string_view, 4> separators = {" ", ",", "，", "\n"};
    for (bool isCut = true; isCut;) {
        isCut = false;
        for (const std::string_view separator : separators)
            if (text.ends_with(separator)) {
                text.resize(text.size() - separator.size());
                isCut = true;
            }
    }
    return text;
}

Value BagUtil::checkdata(const Value& reply, std::string_view kind)
{
    const Value merged = kind == "card" ? mergedHeroes(reply["card"]) : mergedAwards(reply["awardRes"]);
    Value lines = Value::list();
    merged.each([&](std::string_view, const Value& line) { lines.push(line); });
    return lines;
}

std::string BagUtil::takeItemAwards(const Value& reply)
{
    std::string text;
    const auto say = [&](int header, const std::string& what) {
        text += (text.empty() ? "" : "\n") + getText(header) + '\n' + what;
    };

    if (const Value heroes = reply["card"]; !heroes.empty()) {
        std::string names;
        checkdata(reply, "card").each([&](std::string_view, const Value& hero) {
            names += nameOfHeroForm(hero) + " x" + hero["num"].text() + ' ';
        });
        say(ReceivedHeroes, names);
    }
    put(reply["card_model"], RewardForm::List, putCardUpdate);
    put(reply["item_awards"], RewardForm::Wrapped, putItemRecord);
    put(reply["jewel_awards"], RewardForm::List, putJewelRecord);
    Counts jewels, summons;
    reply["jewel_awards"].each([&](std::string_view, const Value& jewel) { ++jewels[awardName(jewel["jewel_id"])]; });
    text += listOf(jewels);
    put(reply["equipment_awards"], RewardForm::List, putEquipRecord);
    addScrollPieces(reply["scroll_awards"]);

    reply["summon_model"].each([&](std::string_view, const Value& model) {
        const Value summon = model["summon"];
        putSummonRecord(summon);
        ++summons[DataModel::rolesummonlist[summon["id"]]["name"].text()];
    });
    if (!summons.empty())
        say(Learned, listOf(summons));
    if (const Value scroll = reply["skill"]; !scroll.empty()) {
        putScrollRecord(scroll);
        say(Learned, DataModel::scrollList[scroll["id"]]["name"].text());
    }
    if (const Value skins = reply["skin"]; !skins.empty()) {
        setSpecialSkins(skins);
        std::string names;
        skins.each([&](std::string_view, const Value& skin) {
            names += DataModel::cardList[skin["special"][0]]["name"].text() + getText(Look) + "  ,  ";
        });
        say(Received, names);
    }
    if (!reply["awardRes"].empty())
        say(Received, awardText(shownAwards(reply)));
    return withoutLastSeparator(text);
}
