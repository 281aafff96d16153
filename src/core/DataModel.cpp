#include "core/DataModel.h"

#include "core/SocketConnection.h"
#include "engine/data/Json.h"
#include "engine/text/Utf8.h"

#include <algorithm>
#include <map>
#include <string>

// Defined here rather than inline: as inline variables they would be set up again in each file.
Value DataModel::cardList, DataModel::itemList, DataModel::equipList, DataModel::equipBreakList, DataModel::jewelList;
Value DataModel::skillList, DataModel::buffList, DataModel::buffInfoList, DataModel::bloodafterList,
    DataModel::sigilList, DataModel::sigilLvList;
Value DataModel::scrollList, DataModel::scrollPathList, DataModel::soulList, DataModel::SoulSynthesis;
Value DataModel::summonlist, DataModel::summonskilllist, DataModel::beast, DataModel::beastPointList;
Value DataModel::pointList, DataModel::heroPointList, DataModel::activePointList, DataModel::fatebarrierList;
Value DataModel::pveareaList, DataModel::fatePveareaList, DataModel::activePoint;
Value DataModel::levelList;
Value DataModel::vipList, DataModel::taskList, DataModel::rechargeList, DataModel::active, DataModel::answer;
Value DataModel::shopList;
Value DataModel::gloryShop, DataModel::scoreShopList, DataModel::familyShopList, DataModel::nationalShop;
Value DataModel::mineList, DataModel::acrossmineList, DataModel::acrossmineAwardList, DataModel::acrossGuess,
    DataModel::worldwarBoss;
Value DataModel::familyList, DataModel::cardBookList, DataModel::cardBookInfoList, DataModel::fateCardList;
Value DataModel::cityState, DataModel::notionalDonate, DataModel::technology, DataModel::nationalTitleConfig;
Value DataModel::guideList, DataModel::helpList, DataModel::particleEffect, DataModel::textTransform;
Value DataModel::basic, DataModel::nationalwarConfig;
Value DataModel::formation, DataModel::position, DataModel::lineupShop, DataModel::fateList, DataModel::serversList,
    DataModel::noticePanel, DataModel::GMnews;
Value DataModel::roleCardList = Value::object();
Value DataModel::roleCardPill = Value::object();
Value DataModel::roleFosterList = Value::object();
Value DataModel::roleBloodList = Value::object();
Value DataModel::roleSoulInfoList = Value::object();
Value DataModel::roleSkinSPList = Value::object();
Value DataModel::roleItemList = Value::object();
Value DataModel::roleEquipList = Value::object();
Value DataModel::roleJewelList = Value::object();
Value DataModel::roleSkillList = Value::object();
Value DataModel::roleSigilList = Value::object();
Value DataModel::roleScrollList = Value::object();
Value DataModel::roleScrollPathList = Value::object();
Value DataModel::roleSoulList = Value::object();
Value DataModel::roleBeastList = Value::object();
Value DataModel::beastContainer = Value::object();
Value DataModel::beastSealList = Value::list();
Value DataModel::rolesummonlist = Value::object();
Value DataModel::rolesummonskilllist = Value::object();
Value DataModel::rolePointList = Value::object();
Value DataModel::roleHeroPointList = Value::object();
Value DataModel::roleActivePointList = Value::object();
Value DataModel::rolefatebarrierList = Value::object();
Value DataModel::rolePointAwardList = Value::object();
Value DataModel::roleTaskRecordList = Value::object();
Value DataModel::finishTask = Value::list();
Value DataModel::monthCard = Value::object();
Value DataModel::DoubleRecharge = Value::list();
Value DataModel::roleCardBook = Value::object();
Value DataModel::reinforcement = Value::object();
Value DataModel::result1 = Value::object();
Value DataModel::result2 = Value::object();
Value DataModel::friendsApplyList = Value::list();
Value DataModel::mails;
Value DataModel::roleState = Value::object();
Value DataModel::countryState = Value::object();
Value DataModel::familyChatData = Value::list();
Value DataModel::nationalChatData = Value::list();
Value DataModel::formationlist;
Value DataModel::accountList;
Ref<UserObject> DataModel::userObject;
Ref<UserObject> DataModel::lastUserObject;
Ref<GameUserObject> DataModel::gameUserObject;
Ref<FamilyObject> DataModel::familyObject;
Value DataModel::resultObject;
int DataModel::cost_mp_count = 0, DataModel::cost_mine_count = 0, DataModel::cost_acrossmine_count = 0;
int DataModel::cost_blood_count = 0, DataModel::cost_stone_count = 0;
int DataModel::sigilPos = 1;
int DataModel::nationalWarState = -1;
double DataModel::subTime = 0;
int DataModel::_zf_total = 0;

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
    std::for_each(
        items.end() - static_cast<std::ptrdiff_t>(most), items.end(), [&](const Value& item) { list.push(item); });
}

// Each letter is drawn, and a line may come from anybody.
Value shortened(const Value& message)
{
    constexpr std::size_t mostLetters = 100;

    Value line = Value::object();
    for (const auto& [key, value] : message.entries()) {
        const std::u32string letters = characters(value.text()); // lists are drawn as text, too
        line.set(key, letters.size() > mostLetters ? Value(toUtf8(letters.substr(0, mostLetters))) : value);
    }
    return line;
}

// The lines of both chats, whichever is open: the other one shows its own later. True when the guild has new ones.
bool takeChatLines()
{
    const auto& guild = DataModel::familyObject;
    bool isForGuild = false;
    for (const Value& message : socketConnection().readObj()) {
        if (message["action"].same("world"))
            DataModel::nationalChatData.push(shortened(message));
        if (guild && message["family"].same(guild->id)) {
            DataModel::familyChatData.push(shortened(message));
            isForGuild = true;
        }
    }
    dropOldest(DataModel::nationalChatData, MostCountryMessages);
    dropOldest(DataModel::familyChatData, MostGuildMessages);
    socketConnection().hasNewMsg |= isForGuild;
    return isForGuild;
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
    static std::map<std::string, Parsed, std::less<>> known; // fight scores ask for some of them very often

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

void DataModel::emptyBelongings()
{
    for (Value* table : {&roleCardList, &roleFosterList, &rolePointList, &roleHeroPointList, &roleActivePointList,
             &rolePointAwardList, &rolefatebarrierList, &roleItemList, &roleEquipList, &roleJewelList,
             &roleTaskRecordList, &roleBloodList, &roleSkillList, &roleSigilList, &roleScrollList, &roleScrollPathList,
             &roleSkinSPList, &roleCardBook, &roleCardPill, &roleBeastList, &roleSoulList, &roleSoulInfoList,
             &beastContainer, &reinforcement, &rolesummonlist, &rolesummonskilllist})
        *table = Value::object();
}

void DataModel::reset()
{
    emptyBelongings();
    for (Value* table : {&result1, &result2, &roleState, &countryState})
        *table = Value::object();
    friendsApplyList = Value::list();
    familyChatData = Value::list();
    nationalChatData = Value::list();
    mails = {};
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

Value DataModel::getCardSouls(const Value& ownedCardId)
{
    Value souls = Value::list();
    const Value places = roleSoulInfoList[ownedCardId];
    for (const char* element : {"fire", "water", "wind", "thunder", "earth"})
        places[element].each([&](std::string_view, const Value& soul) { souls.push(soul); });
    return souls;
}

Value DataModel::getCardSoulAttr(const Value& ownedCardId)
{
    Value sums = Value::object();
    for (const Value& soul : getCardSouls(ownedCardId).items())
        soul.each([&](std::string_view attribute, const Value& value) {
            if (attribute != "id")
                sums.set(attribute, sums[attribute].toInt() + value.toInt());
        });
    return sums;
}

Value DataModel::refreshFamilyChatData()
{
    return takeChatLines() ? familyChatData : Value();
}

Value DataModel::refreshNationalwarChatData()
{
    takeChatLines();
    return nationalChatData;
}
