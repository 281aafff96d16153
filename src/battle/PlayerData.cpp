#include "battle/PlayerData.h"

#include "battle/PlayerCard.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/records/CardObject.h"
#include "core/records/ReinforcementObject.h"
#include "engine/Worker.h"
#include "engine/data/WholeNumber.h"

#include <algorithm>

namespace {

constexpr double MapWidth = 450; // of the pictures of battle grounds, which fill the screen
constexpr const char* CloseUp = "hl_hero_";
constexpr const char* LootPictures = "battle_drop";
constexpr const char* DeathPictures = "death"; // stay once they are there

// Heroes have other ids while they are opponents.
int wonCard(int card)
{
    constexpr int opponentShift = 3000;
    const int family = card / 1000;
    return family == 43 || family == 45 ? card - opponentShift : card;
}

std::array<Value, PlayerData::Places> byPlace(const Value& fighters)
{
    std::array<Value, PlayerData::Places> places;
    for (const Value& fighter : fighters.items())
        if (const auto place = PlayerData::placeOf(fighter["place"]))
            places[*place] = fighter;
    return places;
}

} // namespace

std::optional<int> PlayerData::placeOf(const Value& place)
{
    if (!place.looksLikeNumber() || place.toInt() < 0 || place.toInt() >= Places)
        return {};
    return place.toInt();
}

void PlayerData::setData(const Value& record)
{
    _record = record;
    takeFight(record);

    std::vector<std::string> sets = getHeros();
    for (const std::string& set : sets)
        assets().enqueuePng(set);
    assets().loadQueue();

    const double usual = assets().scaleFactor();
    assets().setScaleFactor(MapWidth / design().correctWidth);
    std::vector<Value> maps = record["maps"].items();
    maps.push_back(record["bg"]);
    for (const Value& map : maps) {
        assets().enqueuePng(map.text());
        sets.push_back(map.text());
    }
    assets().loadQueue();
    assets().setScaleFactor(usual);

    static bool isLoadedAssets = false;
    if (!std::exchange(isLoadedAssets, true)) {
        assets().enqueueAtf(DeathPictures);
        assets().loadQueue();
    }
    _pictures = AssetHold(std::move(sets));
    // Files are read in the order in which they were asked for: after this, all are there.
    runInBackground([] { return true; }, whileAlive(this, [this](bool) { send(GameEvent::DataLoaded); }));
}

void PlayerData::setNewData(const Value& record)
{
    takeFight(record);
}

void PlayerData::takeFight(const Value& record)
{
    _fight = record;
    _heroes = byPlace(record["init"]["role"]);
    _enemies = byPlace(record["init"]["foe"]);
    initTurn();
}

void PlayerData::initTurn()
{
    _turn = 0;
    countLoot();
}

Value PlayerData::getCurTurnData()
{
    const Value entry = getNextTurnData();
    if (!entry.isNull())
        ++_turn;
    return entry;
}

Value PlayerData::getNextTurnData() const
{
    return _fight["turn"][_turn];
}

// Not every entry carries the number.
int PlayerData::lastTurn() const
{
    int last = 0;
    for (const Value& entry : _fight["turn"].items())
        last = std::max(last, entry["turn"].toInt());
    return last;
}

// A record may be older than the player's present line-up, so what it says counts first.
std::string PlayerData::commander(bool isOwn) const
{
    std::string card = _record[isOwn ? "roleReinfCommander" : "decReinfCommander"]["card"]["card_id"].text();
    if (!isOwn || !card.empty())
        return card;
    for (const Value& place : DataModel::reinforcement.items())
        if (const auto support = place.as<ReinforcementObject>(); support && support->isCommander())
            card = support->card["card_id"].text();
    return card;
}

// The sets with close-ups, loot, and what single heroes and skills bring along.
std::vector<std::string> PlayerData::getHeros() const
{
    std::vector<std::string> sets;
    const auto add = [&](const std::string& set) {
        if (std::ranges::find(sets, set) == sets.end())
            sets.push_back(set);
    };
    const auto addOwn = [&](const Value& set) {
        if (set.truthy() && !assets().isRemoteResource(set.text()))
            add(set.text());
    };
    const auto addFighters = [&](const auto& fighters, bool inTheirForm) {
        for (const Value& fighter : fighters) {
            if (fighter.isNull())
                continue;
            const int evolution = fighter["evo_level"].toInt();
            Value row = DataModel::cardList[fighter["card_id"]];
            if (inTheirForm && evolution > 0)
                row = DataModel::cardList[row["evoCardskin"][evolution]];
            addOwn(row["isBM"]);
            add(CloseUp + CardObject::cardShowSkin(fighter["card_id"], evolution, fighter["role_curSkin"].toInt()));
        }
    };
    addFighters(_heroes, true);
    addFighters(_enemies, false);
    for (const bool isOwn : {true, false})
        if (const std::string leader = commander(isOwn); !leader.empty())
            add(CloseUp + leader);
    for (const Value& skill : _fight["allSkills"].items())
        for (const Value& set : DataModel::skillList[skill]["isBMSkill"].items())
            addOwn(set);
    add(LootPictures);
    return sets;
}

// --- Loot

void PlayerData::countLoot()
{
    const Value won = result();
    _card.clear();
    _equip = static_cast<int>(won["equip_change"].size());
    // What the fight has cost stands in the bag's list, too.
    _bag = wholeNumber(std::max(0.0, double(won["bag_change"].size()) - won["costItemCount"].toInt()));
    for (const Value& change : won["card_change"].items())
        ++_card[change["card"]["card_id"].toInt()];
}

std::optional<Loot> PlayerData::judgeLoot(const PlayerCard& card)
{
    if (!card.isEnemy() || !_record["isOrd"].isSet() || result().isNull())
        return {};
    Loot loot;
    if (const auto won = _card.find(wonCard(Value(card.id()).toInt())); won != _card.end() && won->second > 0) {
        --won->second;
        loot.hasSoul = true;
    }
    loot.hasBox = _bag > 0 || _equip > 0;
    _bag = std::max(0, _bag - 1);
    _equip = std::max(0, _equip - 1);
    return loot;
}

// --- The result

void PlayerData::updateFightResult() const
{
    if (result().isNull() || stage().isInFirstBattle())
        return;
    BagUtil::takeFightResult(result());
    hub().tellChanges();
}
