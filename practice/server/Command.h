#pragma once

#include "Player.h"

#include <initializer_list>
#include <string>

class Game;

// Who sends the requests of one client.
struct Session {
    std::string account; // empty before the sign-in
    std::string server; // path of the one entered, or empty
};

// One command on its way: what the client sent, who sent it, and the reply as it grows. When the
// player's own record has changed in the end, the reply carries it without being told.
struct Call {
    Game& game;
    const World& world;
    const Value& sent;
    Session& session;
    Player player; // empty before a server is entered
    Value reply = Value::object();
};

struct Command {
    enum Open { ForPlayers, ForEverybody };

    const char* name;
    void (*run)(Call&);
    Open open = ForPlayers;
};

// The commands of one feature. Its file holds one such table, and that is all it takes:
//
//     const Commands guide {
//         {"init/guide", [](Call& call) { call.player.user().set("guide_step", call.sent["step"]); }},
//     };
class Commands {
public:
    Commands(std::initializer_list<Command> commands);

    // Null when nobody answers it.
    static const Command* find(const std::string& name);
};
