#pragma once

#include "World.h"

// What the server keeps of one player: the tables of the "init" reply, in the very form in which
// the client gets them. `state` is shared, so a Player may be passed around by value.
class Player {
public:
    explicit Player(Value state = {}) : state(std::move(state)) {}

    // Somebody without a name: one hero, a little silver, the first stage.
    static Player newcomer(const World& world, int id);

    Value user() const { return state["user"]; }
    // The row of a list with this id, or null.
    Value find(std::string_view list, const Value& id) const;
    // Adds a row under the next free id and answers it.
    Value add(std::string_view list, const Value& row);

    // A hero comes with his slay skill.
    Value addHero(const World& world, int cardId, int level = 1, int evolution = 0);
    void addItem(int itemId, int count);
    // Gives back the energy that has grown since the last command.
    void rest(const World& world, double now);

    Value state;
};

// The saved player "advanced": level 40, the guide long over, something of everything.
Player advancedPlayer(const World& world, int id);
