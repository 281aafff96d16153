#pragma once

#include "battle/PowerMeter.h"
#include "engine/data/Value.h"
#include "toolkit/GameCard.h"

class GameFrame;
class GameProgressBar;
class GameUpdateText;
struct Loot;

// A fighter on the battle field: his card with a life bar, two meters, and signs for what lies upon
// him. He decides nothing; the entries of the record say what happens to him.
class PlayerCard : public GameCard {
public:
    enum class Blow { Taken, Given, GivenFromAbove };

    // `fighter` is his entry in the record.
    PlayerCard(const Value& fighter, bool isEnemy);

    bool isEnemy() const { return _isEnemy; }
    bool isDead() const { return _isDead || disposed(); }
    int hp() const { return _hp; }

    Value curData; // the part of the record that concerns him now

    // --- His place on the field, to which he returns after each attack.
    void setHome(Point place, double scale);
    void goHome();
    Point home() const { return _home; }
    double homeScale() const { return _homeScale; }

    void reduceHp(int points) { showHp(_hp - points); }
    void addHp(double points) { showHp(_hp + points); }
    PowerMeter& mp() const { return *_mp; }
    PowerMeter& sp() const { return *_sp; }

    void playNormalAtk(Blow blow = Blow::Taken, bool isMagic = false);
    static Ref<GameFrame> getHandStyle(); // one of the signs that open a skill
    Value appearAni() const; // effects with which he enters; may be empty

    void addBuff(const Value& buff);
    void removeBuff(const Value& buff);
    void addShield(int value);
    void refreshShield(int value);
    void removeShield();

    // The values are those of the entry: "hp", "max_hp", "mp", "max_mp", "sp", "max_sp".
    void goToSleepStatus(const std::string& texture, const Value& values); // without one he hides
    void goToRebornStatus(int kind, const Value& values);

    // The card disappears for good, in its own time.
    void death();
    // The same with loot on `layer`; `callback` runs when the first pieces have reached the top bar.
    void setDeathLoot(Container& layer, const Loot& loot, Action callback = {});

protected:
    void build() override;

private:
    void addMeters();
    void showHp(double hp);
    void showBuffs();
    void takeValues(const Value& values);
    void vanish();

    Value _fighter;
    bool _isEnemy, _isDead = false;
    int _hp, _maxHp;
    Point _home;
    double _homeScale = 1;
    Ref<GameProgressBar> _hpBar;
    Ref<PowerMeter> _mp, _sp;
    Ref<BaseSprite> _buffLayer;
    std::vector<std::string> _buffs;
    Ref<Image> _shield;
    Ref<GameUpdateText> _shieldNumber;
};
