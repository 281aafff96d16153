#pragma once

#include "World.h"

#include <string>

// Ends a command. The player reads why, and nothing of his has changed.
struct Refusal {
    std::string message;
    std::string key = ""; // "gem_error" offers to top up
};

// What an id names. Currencies go by a word: gold, gem, mp, point and honor.
enum class Kind { Currency, Hero, Equipment, Fragment, Jewel, Item };
Kind kindOf(const Value& thing);

// The stages that a list of the "init" reply is about, in order.
std::vector<Value> stagesOf(const World& world, const std::string& list);

// What the server keeps of one player: the tables of the "init" reply, in the very form in which
// the client gets them. `state` is shared, so a Player may be passed around by value.
class Player {
public:
    explicit Player(Value state = {}) : state(std::move(state)) { }

    // A player as the pack has saved him under this name; who is not saved there begins anew.
    static Player saved(const World& world, const std::string& name, int id);

    Value user() const { return state["user"]; }
    // The row of a list with this id, or null.
    Value find(std::string_view list, const Value& id) const;
    // What a feature keeps of the player under a name of its own: an object, which is empty at first.
    Value kept(std::string_view name) const;
    // Adds a row and answers it. Its id is new: the client may still know something of a row that is gone.
    Value add(std::string_view list, const Value& row);

    // Both take a row that tells only what is special, and add the rest. A hero brings the slay skills of
    // all forms that he has had.
    Value addHero(const World& world, const Value& row);
    // A new form of a hero has a slay skill of its own, as strong as the last one, which he can still take again.
    Value learnSlaySkill(const World& world, Value hero, const Value& form);
    // A hero with all that belongs to him, as replies tell of a new or changed one.
    Value heroUpdate(const Value& hero) const;
    Value addEquipment(const World& world, const Value& row);
    Value addJewel(const World& world, const Value& id);
    void remove(std::string_view list, const Value& id);
    // A hero goes for good. Answers the ids of the equipment that he leaves.
    Value dismiss(const Value& hero);
    // Which beast is sealed into which hero: `sealData` by hero, and `beastSeal`, the beasts.
    Value beastSeals();
    void freeBeast(const Value& hero);
    // A thing is an item or a currency, of which a player can have more than an int holds. Who can't pay is
    // refused.
    void give(const Value& thing, double count);
    void pay(const Value& thing, double count);
    // How many of a thing are left in the bag, as `bag_change` lists it; also when nothing is.
    Value stackOf(const Value& thing) const;
    // What a shop has sold, or an award. Answers the new records, as `bag_change` lists them.
    Value deliver(const World& world, const Value& thing, int count);
    // Several awards, {thing: count}. Their records join two lists, equipment its own.
    void deliver(const World& world, const Value& awards, Value items, Value pieces);
    // A deed that achievements count: "beast_win".
    void note(std::string_view deed, double times = 1);
    // The row of the table "vip" that his payments have reached.
    Value vip(const World& world) const;
    // Gives back the energy that has grown since the last command.
    void rest(const World& world, double now);

    Value state;

private:
    void take(const World& world, const Value& saved);
};
