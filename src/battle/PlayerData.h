#pragma once

#include "engine/Event.h"
#include "toolkit/GameAssetManager.h"

#include <array>
#include <map>
#include <optional>

class PlayerCard;

// What a dying opponent leaves behind, beside the coins.
struct Loot {
    bool hasBox = false;
    bool hasSoul = false; // of a hero whom the player has won
};

// Holds the record of one battle: loads the pictures that it needs, hands out its entries one after
// the other, decides who drops what, and at the end writes the result into the player's tables.
class PlayerData : public EventDispatcher {
public:
    static constexpr int Places = 6; // of each side

    // Sends GameEvent::DataLoaded on a later step, once all pictures are there.
    void setData(const Value& record);
    // Another fight for the same stage; place, beasts and pictures stay those of the first one.
    void setNewData(const Value& record);
    void initTurn(); // back to the first entry

    // The place that a value of the record names; none when it names no place of a side.
    static std::optional<int> placeOf(const Value& place);
    // Null: the place is empty.
    Value getInitHeroInfo(int place) const { return _heroes[place]; }
    Value getInitEnemyInfo(int place) const { return _enemies[place]; }

    Value getCurTurnData(); // the next entry; null after the last one
    Value getNextTurnData() const; // the one after that which is played
    int lastTurn() const; // its number
    std::optional<Loot> judgeLoot(const PlayerCard& card);

    void updateFightResult() const;
    void destroy() { _pictures.release(); }

    std::string bgName() const { return _record["bg"].text(); }
    Value result() const { return _fight["result"]; }
    Value beasts() const { return _record["beasts"]; }
    bool isBeastPoint() const { return _record["isBeastPoint"].isSet(); }
    int fightID() const { return _record["fightID"].toInt(); }
    // The card of the hero who leads the supporters of a side; empty when nobody does.
    std::string commander(bool isOwn) const;

private:
    void takeFight(const Value& record);
    void countLoot();
    std::vector<std::string> getHeros() const;

    Value _record; // the first one
    Value _fight; // the one that is played
    std::array<Value, Places> _heroes, _enemies;
    int _turn = 0;
    int _bag = 0, _equip = 0; // loot that nobody has dropped yet
    std::map<int, int> _card; // won heroes by card id
    AssetHold _pictures;
};
