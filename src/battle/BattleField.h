#pragma once

#include "battle/BattleCounters.h"
#include "battle/BattleTurn.h"
#include "battle/FightEffectManager.h"
#include "battle/PlayerData.h"

#include <array>
#include <optional>

// The field on which a battle plays: both line-ups, the beasts behind them, the top bar, and what all
// blows have in common: numbers that float over a card, cards that shake, a ground that changes.
class BattleField : public GameSprite {
public:
    using LineUp = std::array<Ref<PlayerCard>, PlayerData::Places>; // by place; the dead stay
    struct Formation {
        LineUp player, enemy;
    };

    PlayerData& playerData() const { return *_playerData; }
    const Formation& formation() const { return _formation; }
    const LineUp& lineUp(bool isOwn) const { return isOwn ? _formation.player : _formation.enemy; }
    // Null: nobody alive stands there, or the record names no place.
    static Ref<PlayerCard> fighter(const LineUp& lineUp, const Value& place);
    // A new card at this place, in the state that `fighter` describes.
    Ref<PlayerCard> putCard(bool isOwn, int place, const Value& fighter);

    // Puts each card of a side over those behind it, as seen by the player.
    void arrange(bool isOwn);

    GameLayer& mcLayer() const { return *_mcLayer; } // for effects
    FightEffectManager& effects() { return *_effects; }
    void clearEffects();
    Point middle() const; // of the screen, in pixels

    // --- What a card suffers. Values without a sign.
    void showDamage(PlayerCard& card, int value, const Value& skill = {}); // a skill may shake the screen
    void showHeal(PlayerCard& card, int value);
    void showMiss(PlayerCard& card);
    // Pushes a card away from the attacker, and it comes back. The distance is in design units.
    void bump(PlayerCard& card, const Turn& turn, double distance, double time, Action then = {});
    // `shock` says how a skill rattles its target: "count", "deg" and "time".
    void rattle(PlayerCard& card, const Value& shock, Action then);
    // He drops what the record has for him. The last one calls back when it has reached the top bar.
    void die(PlayerCard& card, const Turn& turn);

    // A skill may change the ground for some turns.
    void changeGround(const std::string& picture, int rounds);
    void showTurn(int turn);

    // A number made of pictures: "nor" for damage, "crt" for critical damage, "heal".
    static Ref<DisplayObject> getNumber(int value, const std::string& type = "nor");

protected:
    void buildField(); // removes what was there before
    GameLayer& uiLayer() const { return *_uiLayer; }

    Ref<PlayerData> _playerData;

private:
    Ref<GameLayer> newLayer();
    void addFoes();
    void addBeasts();
    void floatOver(const PlayerCard& card, const Ref<DisplayObject>& sign);
    void flashTo(const std::string& picture, const Action& changed = {});

    Ref<GameLayer> _foeBeastLayer, _enemyLayer, _heroLayer, _ownBeastLayer, _dropLayer, _uiLayer;
    Formation _formation;
    Ref<BattleCounters> _counters;
    std::optional<FightEffectManager> _effects;
    int _bossCount = 0; // opponents at the start
    int _changeTurn = -1; // in which the record's ground returns; -1: it is there
};
