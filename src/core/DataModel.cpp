#include "core/DataModel.h"

#include "core/SocketConnection.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <map>
#include <string>

namespace {

constexpr std::size_t FewestCards = 6;
constexpr std::size_t MostGuildMessages = 20;
constexpr std::size_t MostCountryMessages = 30;

// The element with the highest level; of equal ones the first.
template <class Test>
Value strongest(const Value& records, Test counts)
{
    Value best;
    int bestLevel = 0;
    records.each([&](std::string_view, const Value& record) {
        const int level = record["level"].toInt();
        if (counts(record) && (best.isNull() || level > bestLevel)) {
            best = record;
            bestLevel = level;
        }
    });
    return best;
}

void dropOldest(Value& list, std::size_t most)
{
    const std::vector<Value> items = list.items();
    if (items.size() <= most)
        return;
    list.clear();
    std::for_each(items.end() - static_cast<std::ptrdiff_t>(most), items.end(), [&](const Value& item) { list.push(item); });
}

} // namespace

Value DataModel::setting(std::string_view name)
{
    return basic[name]["value"];
}

Value DataModel::parsedSetting(std::string_view name)
{
    struct Parsed {
        Value text, meaning;
    };
    static std::map<std::string, Parsed, std::less<>> known;        // fight scores ask for some of them very often

    const Value text = setting(name);
    if (!text.isText())
        return text;
    const auto found = known.find(name);
    if (found != known.end() && found->second.text.same(text))
        return found->second.meaning;
    const Value meaning = parseJson(text.text()).value_or(Value());
    known.insert_or_assign(std::string(name), Parsed{text, meaning});
    return meaning;
}

void DataModel::setZf_total(int total)
{
    _zf_total = total;
    if (userObject)
        userObject->checkVip();
}

void DataModel::reset()
{
    for (Value* table : {&roleCardList,       &roleFosterList,      &rolePointList,      &roleHeroPointList,
                         &roleActivePointList, &rolePointAwardList, &rolefatebarrierList, &roleItemList,
                         &roleEquipList,      &roleJewelList,       &roleTaskRecordList, &roleBloodList,
                         &roleSkillList,      &roleSigilList,       &roleScrollList,     &roleScrollPathList,
                         &roleSkinSPList,     &roleCardBook,        &roleCardPill,       &roleBeastList,
                         &roleSoulList,       &roleSoulInfoList,    &beastContainer,     &result1,
                         &result2,            &reinforcement,       &rolesummonlist,     &rolesummonskilllist,
                         &roleState,          &countryState})
        *table = Value::object();
    friendsApplyList = Value::list();
    beastSealList = Value::list();
    cost_mp_count = cost_mine_count = cost_acrossmine_count = cost_blood_count = cost_stone_count = 0;
    sigilPos = 1;
    familyObject = nullptr;
}

std::vector<Value> DataModel::getRoleCard()
{
    std::vector<Value> cards = roleCardList.items();
    while (cards.size() < FewestCards)
        cards.push_back(Value::object({{"card_id", -1}}));
    return cards;
}

Value DataModel::getRoleBattleCard()
{
    return strongest(roleCardList, [](const Value& card) { return card["place"].toInt() != -1; });
}

Value DataModel::getRoleBattleSummon()
{
    return strongest(rolesummonlist, [](const Value&) { return true; });
}

Value DataModel::getCardSoulAttr(const Value& ownedCardId)
{
    Value sums = Value::object();
    const Value souls = roleSoulInfoList[ownedCardId];
    for (const char* element : {"fire", "water", "wind", "thunder", "earth"})
        souls[element].each([&](std::string_view, const Value& soul) {
            soul.each([&](std::string_view attribute, const Value& value) {
                if (attribute != "id")
                    sums.set(attribute, sums[attribute].toInt() + value.toInt());
            });
        });
    return sums;
}

Value DataModel::refreshFamilyChatData()
{
    const Value message = socketConnection().readObj();
    if (!message.isObject() || !familyObject || !message["family"].same(familyObject->id))
        return {};
    familyChatData.push(message);
    dropOldest(familyChatData, MostGuildMessages);
    socketConnection().hasNewMsg = true;
    return familyChatData;
}

Value DataModel::refreshNationalwarChatData()
{
    const Value message = parseJson(socketConnection().readBytes()).value_or(Value());
    if (message["action"].same("world"))
        nationalChatData.push(message);
    dropOldest(nationalChatData, MostCountryMessages);
    return nationalChatData;
}
