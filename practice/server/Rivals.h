#pragma once

#include "Fight.h"
#include "Player.h"

// The other players of the practice world, a dozen, from the table `rivals`: for fights, ranks, friends
// and guilds. They stay as they are; what has happened between them and a player stands in his own state.
//
//     for (const Value& rival : rivals(call.world))
//         call.reply["opp"].push(rival);
//     const Fight outcome = fight(call.world, own, rivalTeam(call.world, call.sent["id"]), seed);

// All of them, the weakest first, in the form in which replies tell of a player: `id` and `role_id` (the
// same number), `name`, `level`, `server` ("s1"), `displayCard`, `detail_cards`, his three teams, `fname`,
// the name of his guild or "", and `country` ("Fire").
// The rows are new ones, so a command may add to them.
std::vector<Value> rivals(const World& world);

// One of them, or null.
Value rival(const World& world, const Value& id);
Value rivalByNumber(const World& world, const Value& number); // by which players know each other

// His first, second or third team, ready to fight.
LineUp rivalTeam(const World& world, const Value& id, int team = 1);

// The same for competitions in which everybody has one team: `detail_cards` are its cards.
Value competitor(const World& world, const Value& id);
Value competitor(const World& world, const Player& player); // the player himself
