#include "Fight.h"

#include <algorithm>
#include <map>
#include <random>
#include <utility>

namespace {

constexpr int lastTurn = 30;
constexpr int fullMeter = 100;
constexpr int meterGain = 35; // of each blow that a fighter deals
constexpr int frontPlaces = 3;

// In percent.
constexpr int missRate = 8;
constexpr int criticalRate = 12;
constexpr int dazeRate = 6; // of normal attacks, for confusion and for sleep
constexpr int wallRate = 30; // of skills
constexpr int reviveRate = 8; // once for each fighter
constexpr int homeBonus = 60; // strength of the player's side

enum EntryType { Death, Attack, Skill, Buff, Rebirth, Sleep };
enum BuffEvent { Added = 1, Takes, Removed, BeastPasses };
enum BuffId { Burn = 1, WarmHands = 6, PaperWall = 7, Confused = 9 };

constexpr int buffTurns = 2;
constexpr int beastEffect = 132;
constexpr const char* strawDoll = "card_top_41000";

struct Fighter {
    bool isOwn;
    int place;
    int hp, mostHp;
    int power;
    int skill;
    int mp = 0;
    int wall = 0; // damage that his paper wall still keeps off
    bool isWallHit = false;
    std::map<int, int> buffs = {}; // turns left
    bool isAsleep = false;
    bool hasRevived = false;
    bool isBuried = false;

    bool isAlive() const { return hp > 0; }
    const char* side() const { return isOwn ? "role" : "foe"; }
    const char* otherSide() const { return isOwn ? "foe" : "role"; }
};

class Battle {
public:
    Battle(const World& world, unsigned seed) : _world(world), _random(seed) { }

    // Answers the fighters as the record lists them.
    Value enter(const LineUp& lineUp, bool isOwn);
    void run(const Value& ownBeast, const Value& foeBeast);

    bool isOver() { return living(true).empty() || living(false).empty(); }
    bool isWon() { return living(false).empty(); }
    Value left() const;

    Value entries = Value::list();
    Value skills = Value::list(); // that were used

private:
    Value entry(EntryType type, const Fighter& fighter) const;
    Value buffEntry(const Fighter& fighter, BuffEvent event, int buff = 0) const;
    Value stateEntry(EntryType type, const Fighter& fighter) const;
    void add(const Value& entry) { entries.push(entry); }
    bool happens(int percent) { return static_cast<int>(_random() % 100) < percent; }

    std::vector<Fighter*> living(bool isOwn);
    Fighter& nearest(bool isOwn);

    void act(Fighter& fighter);
    void feelBuffs(Fighter& fighter);
    void attack(Fighter& fighter);
    void useSkill(Fighter& fighter);
    void addBuff(Fighter& fighter, int buff);
    void endBuff(Fighter& fighter, int buff);
    void strike(Value& blow, Fighter& target, int power);
    void setAsleep(Fighter& fighter, bool isAsleep);
    void passBeast(bool isOwn, const Value& beast);
    void settle();

    const World& _world;
    std::mt19937 _random;
    std::vector<Fighter> _fighters;
    int _turn = 0;
};

void setMeters(Value& entry, const Fighter& fighter, const std::string& prefix)
{
    entry.set(prefix + "mp", fighter.mp);
    entry.set(prefix + "sp", fighter.mp);
    entry.set("max_mp", fullMeter);
    entry.set("max_sp", fullMeter);
}

// Life and strength come from the card and its level, for everybody alike.
Value Battle::enter(const LineUp& lineUp, bool isOwn)
{
    Value list = Value::list();
    for (const Value& row : lineUp.fighters) {
        const Value card = _world.row("card", row["card_id"]);
        const int level = std::max(1, row["level"].toInt());
        const Value form = _world.row("card", card["evoCardskin"][row["evo_level"].toInt()]);
        const int bonus = isOwn ? 100 + homeBonus : 100;
        const int hp = (card["hp"].toInt() + card["upHp"][0].toInt() * level) * bonus / 100;
        const int values = card["body"].toInt() + card["nn"].toInt() + card["magic"].toInt();
        const Value skill = form["initskill"].truthy() ? form["initskill"] : card["initskill"];
        const Fighter fighter{
            isOwn, row["place"].toInt(), hp, hp, (values / 3 + 5 * level) * bonus / 100, skill.toInt()};
        _fighters.push_back(fighter);

        Value shown
            = Value::object({{"place", fighter.place}, {"card_id", row["card_id"]}, {"hp", hp}, {"max_hp", hp}});
        for (const char* column : {"id", "evo_level", "role_curSkin", "break_level"})
            if (row.has(column))
                shown.set(column, row[column]);
        setMeters(shown, fighter, "");
        list.push(shown);
    }
    return list;
}

void Battle::run(const Value& ownBeast, const Value& foeBeast)
{
    // Both sides take turns, place by place; the player's begins.
    std::ranges::stable_sort(_fighters, {}, &Fighter::place);
    for (_turn = 1; _turn <= lastTurn && !isOver(); ++_turn) {
        if (_turn % 3 == 1) {
            passBeast(true, ownBeast);
            passBeast(false, foeBeast);
        }
        for (Fighter& fighter : _fighters)
            if (fighter.isAlive() && !isOver())
                act(fighter);
    }
}

Value Battle::left() const
{
    Value left = Value::object({{"role", Value::object()}, {"foe", Value::object()}});
    for (const Fighter& fighter : _fighters)
        left[fighter.side()].set(std::to_string(fighter.place), fighter.hp);
    return left;
}

Value Battle::entry(EntryType type, const Fighter& fighter) const
{
    return Value::object(
        {{"type", type}, {"turn", _turn}, {"attacker", fighter.side()}, {"defender", fighter.otherSide()}});
}

Value Battle::buffEntry(const Fighter& fighter, BuffEvent event, int buff) const
{
    Value change = entry(Buff, fighter);
    change.set("atk_place", fighter.place);
    change.set("buff_flg", event);
    change.set("buff_id", buff);
    return change;
}

Value Battle::stateEntry(EntryType type, const Fighter& fighter) const
{
    Value state = Value::object({{"type", type}, {"turn", _turn}, {"defender", fighter.side()},
        {"def_place", fighter.place}, {"hp", 0}, {"max_hp", fighter.mostHp}});
    setMeters(state, fighter, "");
    return state;
}

std::vector<Fighter*> Battle::living(bool isOwn)
{
    std::vector<Fighter*> found;
    for (Fighter& fighter : _fighters)
        if (fighter.isOwn == isOwn && fighter.isAlive())
            found.push_back(&fighter);
    return found;
}

// Somebody of the front row while one stands there.
Fighter& Battle::nearest(bool isOwn)
{
    std::vector<Fighter*> targets = living(isOwn);
    const bool isFrontOpen = targets.front()->place >= frontPlaces;
    std::erase_if(targets, [&](const Fighter* target) { return !isFrontOpen && target->place >= frontPlaces; });
    return *targets[_random() % targets.size()];
}

void Battle::act(Fighter& fighter)
{
    if (fighter.isAsleep) {
        setAsleep(fighter, false);
        return;
    }
    feelBuffs(fighter);
    settle();
    if (!fighter.isAlive() || isOver())
        return;
    if (fighter.mp >= fullMeter)
        useSkill(fighter);
    else
        attack(fighter);
    settle();
}

void Battle::feelBuffs(Fighter& fighter)
{
    for (const auto& [buff, turns] : std::map(fighter.buffs)) {
        const int part = fighter.mostHp / 20;
        int change = 0;
        if (buff == Burn)
            change = -std::min(part, fighter.hp);
        else if (buff == WarmHands)
            change = std::min(part, fighter.mostHp - fighter.hp);
        if (change != 0) {
            fighter.hp += change;
            Value tick = buffEntry(fighter, Takes, buff);
            tick.set("hp", change);
            add(tick);
        }
        if (!fighter.isAlive())
            return;
        if (turns <= 1)
            endBuff(fighter, buff);
        else
            fighter.buffs[buff] = turns - 1;
    }
}

// Who is confused hits one of his own.
void Battle::attack(Fighter& fighter)
{
    const bool isChaos = fighter.buffs.contains(Confused) && living(fighter.isOwn).size() > 1;
    Fighter* target = &nearest(isChaos == fighter.isOwn);
    if (target == &fighter)
        target = living(fighter.isOwn)[living(fighter.isOwn).front() == &fighter ? 1 : 0];

    fighter.mp = std::min(fullMeter, fighter.mp + meterGain);
    Value blow = entry(Attack, fighter);
    blow.set("atk_place", fighter.place);
    blow.set("isChaos", isChaos);
    blow.set("isMagic", fighter.skill % 2);
    setMeters(blow, fighter, "cur_");
    strike(blow, *target, fighter.power);
    add(blow);

    const bool canBeDazed = target->isAlive() && !blow["avoid_flg"].truthy() && !target->isAsleep;
    if (canBeDazed && happens(dazeRate))
        addBuff(*target, Confused);
    else if (canBeDazed && happens(dazeRate))
        setAsleep(*target, true);
}

void Battle::useSkill(Fighter& fighter)
{
    const Value skill = _world.row("skill", fighter.skill);
    const bool isHealing = skill["skillType"].toInt() == 2;
    const int power = fighter.power * skill["value"].toInt() / 100;
    skills.push(fighter.skill);
    fighter.mp = 0;

    std::vector<Fighter*> targets = living(isHealing == fighter.isOwn);
    if (skill["melee"].truthy())
        targets = {&nearest(!fighter.isOwn)};
    else if (!isHealing && !skill["showFull"].truthy() && targets.size() > frontPlaces)
        targets.resize(frontPlaces);

    Value blow = entry(Skill, fighter);
    blow.set("atk_place", fighter.place);
    blow.set("skill_id", fighter.skill);
    setMeters(blow, fighter, "cur_");
    Value list = Value::list();
    for (Fighter* target : targets) {
        Value hit = entry(Skill, fighter);
        hit.set("skill_id", fighter.skill);
        if (isHealing) {
            const int healed = std::min(power / 2, target->mostHp - target->hp);
            target->hp += healed;
            hit.set("atk_place", target->place);
            hit.set("hp", healed);
        } else {
            strike(hit, *target, power * 2 / 3);
        }
        list.push(hit);
    }
    if (!isHealing)
        blow.set("def_place", targets.front()->place);
    blow.set("list", list);
    add(blow);

    for (const Value& buff : skill["buff"].items()) {
        const bool isForOneself = _world.row("buff", buff)["isself"].truthy();
        addBuff(isForOneself ? fighter : *targets.front(), buff.toInt());
    }
    if (happens(wallRate))
        addBuff(nearest(fighter.isOwn), PaperWall);
}

void Battle::addBuff(Fighter& fighter, int buff)
{
    if (!fighter.isAlive() || fighter.buffs.contains(buff))
        return;
    fighter.buffs[buff] = buffTurns;
    Value added = buffEntry(fighter, Added, buff);
    if (buff == PaperWall) {
        fighter.wall = fighter.mostHp / 5;
        added.set("value", fighter.wall);
    }
    add(added);
}

void Battle::endBuff(Fighter& fighter, int buff)
{
    fighter.buffs.erase(buff);
    add(buffEntry(fighter, Removed, buff));
}

void Battle::strike(Value& blow, Fighter& target, int power)
{
    const bool isMiss = happens(missRate);
    const bool isCritical = !isMiss && happens(criticalRate);
    int damage = isMiss ? 0 : power * (90 + static_cast<int>(_random() % 21)) / 100 * (isCritical ? 3 : 2) / 2;
    const int keptOff = target.buffs.contains(PaperWall) ? std::min(damage, target.wall) : 0;
    target.wall -= keptOff;
    target.isWallHit |= keptOff > 0;
    damage = std::min(damage - keptOff, target.hp);
    target.hp -= damage;
    blow.set("def_place", target.place);
    blow.set("hp", -damage);
    blow.set("avoid_flg", isMiss ? 1 : 0);
    blow.set("crit_flg", isCritical ? 1 : 0);
}

// Asleep he misses his next turn, and a straw doll stands there in his place.
void Battle::setAsleep(Fighter& fighter, bool isAsleep)
{
    fighter.isAsleep = isAsleep;
    Value sleep = stateEntry(Sleep, fighter);
    isAsleep ? sleep.set("texture", strawDoll) : sleep.set("reborn", 1);
    add(sleep);
}

void Battle::passBeast(bool isOwn, const Value& beast)
{
    if (beast.empty())
        return;
    const Fighter& fighter = nearest(isOwn);
    Value passing = buffEntry(fighter, BeastPasses);
    passing.set("def_beast_player", "buff_beast_" + beast[0].text());
    passing.set("def_playerAnimation", Value::list({beastEffect}));
    add(passing);
}

// What a blow leaves behind: walls are lower or gone, the fallen fall, and some get up again.
void Battle::settle()
{
    for (Fighter& fighter : _fighters) {
        if (fighter.buffs.contains(PaperWall) && fighter.isAlive() && std::exchange(fighter.isWallHit, false)) {
            Value wall = buffEntry(fighter, Takes, PaperWall);
            wall.set("value", fighter.wall);
            add(wall);
            if (fighter.wall == 0)
                endBuff(fighter, PaperWall);
        }
        if (fighter.isAlive() || fighter.isBuried)
            continue;
        fighter.isBuried = true;
        fighter.buffs.clear();
        fighter.isAsleep = false;
        add(Value::object({{"type", Death}, {"turn", _turn}, {"attacker", fighter.otherSide()},
            {"defender", fighter.side()}, {"def_place", fighter.place}}));
        if (fighter.hasRevived || isOver() || !happens(reviveRate))
            continue;
        fighter.hasRevived = true;
        fighter.isBuried = false;
        fighter.hp = fighter.mostHp / 2;
        fighter.mp = 0;
        Value rebirth = stateEntry(Rebirth, fighter);
        rebirth.set("hp", fighter.hp);
        add(rebirth);
    }
}

}

Fight fight(const World& world, const LineUp& own, const LineUp& foe, unsigned seed)
{
    Battle battle(world, seed);
    const Value fighters = Value::object({{"role", battle.enter(own, true)}, {"foe", battle.enter(foe, false)}});
    battle.run(own.beast, foe.beast);

    Value beasts = Value::object();
    for (const auto& [side, lineUp] : {std::pair("role", &own), std::pair("foe", &foe)})
        if (!lineUp->beast.empty())
            beasts.set(side, lineUp->beast);
    const Value record = Value::object({{"init", fighters}, {"turn", battle.entries}, {"allSkills", battle.skills},
        {"beasts", beasts}, {"maps", Value::list({strawDoll})}, {"roleReinf", own.supports}, {"decReinf", foe.supports},
        {"jump", 1}, {"left", battle.left()}});
    const std::vector<Value> lives = battle.left()["role"].items();
    return {battle.isWon(), static_cast<int>(std::ranges::count(lives, 0, &Value::toInt)), record};
}
