#include "core/records/UserObject.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/WholeNumber.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int FirstPlayerNumber = 1000000;
constexpr int TeamPlaces = 6;

constexpr int BagIsFull = 10046, CardsAreFull = 10047, TeamIsFull = 10048; // texts

// A limit that grows with the player's level: [base, for each level, maximum].
int limitAt(const Value& growth, int level, double bought = 0)
{
    return wholePart(std::min(bought + level * growth[1].toNumber() + growth[0].toNumber(), growth[2].toNumber()));
}

// Tells the player that a store is full. Where it can still grow, the box leads to more room.
bool isFull(int count, int capacity, std::string_view growthSetting, int text, const std::function<void()>& then)
{
    if (count < capacity)
        return false;
    const bool canGrow = capacity < DataModel::parsedSetting(growthSetting)[2].toInt();
    stage().addMsgboxPanel(getText(text), canGrow ? Box::FullBag : Box::Ok);
    if (then)
        then();
    return true;
}

Value vipRow(int level)
{
    return DataModel::vipList[level];
}

} // namespace

const FieldTable& UserObject::fieldTable()
{
    static const FieldTable table(BaseObject::fieldTable(),
        {MEMBERS(UserObject, id, role_id, pid, name, level, exp, max_exp, max_mp, face, guide_flg, epc, mp, timestamp,
             mp_recover_time, guide_step, beastId, point, honor, skill_point, bagCount, cardCount),
            {property<UserObject, &UserObject::gold, &UserObject::setGold>("gold"),
                property<UserObject, &UserObject::gem, &UserObject::setGem>("gem"),
                property<UserObject, &UserObject::vip>("vip"),
                property<UserObject, &UserObject::teamCount>("teamCount"),
                property<UserObject, &UserObject::zone_id>("zone_id")}});
    return table;
}

void UserObject::build()
{
    BaseObject::build();
    role_id = static_cast<int>(id);
}

void UserObject::setGold(double gold)
{
    _gold = std::trunc(gold);
    hub().refreshTopBar();
}

void UserObject::setGem(unsigned gem)
{
    _gem = gem;
    hub().refreshTopBar();
}

int UserObject::vip() const
{
    int reached = 0, highest = 0;
    DataModel::vipList.each([&](std::string_view, const Value& row) {
        const int level = row["id"].toInt();
        highest = std::max(highest, level);
        if (row["totleZF"].toInt() <= DataModel::zf_total())
            reached = std::max(reached, level);
    });
    return std::min(reached, highest);
}

UserObject::NextVip UserObject::nextVip() const
{
    const int next = vipRow(vip() + 1).isNull() ? vip() : vip() + 1;
    return {next, std::max(0, vipRow(next)["totleZF"].toInt() - DataModel::zf_total())};
}

int UserObject::teamCount() const
{
    const Value levels = DataModel::parsedSetting("initTeam");
    int places = 0;
    while (places < TeamPlaces && levels[places].toInt() <= level)
        ++places;
    return places;
}

int UserObject::zone_id() const
{
    int first = FirstPlayerNumber;
    DataModel::serversList.each([&](std::string_view, const Value& server) {
        if (server["path"].text() == stage().connectPath)
            first = server["showId"].toInt();
    });
    return role_id + first;
}

int UserObject::serverNumber() const
{
    constexpr int playersOfAServer = 1000000;
    return (zone_id() - role_id) / playersOfAServer;
}

void UserObject::checkVip(const Value& data)
{
    hub().refreshTopBar();
    if (const Value used = data["DoubleRecharge"]; !used.empty()) {
        DataModel::DoubleRecharge = used;
        hub().noteChange("DoubleRecharge");
    }
}

int UserObject::getBagCount() const
{
    return limitAt(DataModel::parsedSetting("initBagCount"), level, bagCount);
}

int UserObject::getCardCount() const
{
    return limitAt(DataModel::parsedSetting("initCardCount"), level, cardCount);
}

int UserObject::getFriendsCount() const
{
    return limitAt(vipRow(vip())["friends"], level);
}

int UserObject::getSendGiftCount() const
{
    return vipRow(vip())["giveMp"].toInt();
}

int UserObject::getAcceptGiftCount() const
{
    return vipRow(vip())["acceptMp"].toInt();
}

bool UserObject::reachOpenLv(int openLevel) const
{
    return openLevel != 0 && openLevel <= level;
}

bool UserObject::isBeyondBagLimit(const std::function<void()>& then) const
{
    int count = 0;
    DataModel::roleItemList.each([&](std::string_view, const Value& stack) { count += stack["num"].toInt() > 0; });
    DataModel::roleEquipList.each([&](std::string_view, const Value& piece) { count += !piece["use_flg"].truthy(); });
    return isFull(count, getBagCount(), "initBagCount", BagIsFull, then);
}

bool UserObject::isBeyondCardLimit(int addCount, const std::function<void()>& then) const
{
    const int count = static_cast<int>(DataModel::roleCardList.size()) + addCount;
    return isFull(count, getCardCount(), "initCardCount", CardsAreFull, then);
}

bool UserObject::isBeyondTeamLimit(const Value& cardSet) const
{
    if (teamCount() > static_cast<int>(cardSet.size()))
        return false;
    stage().addMsgboxPanel(getText(TeamIsFull), Box::Ok);
    return true;
}
