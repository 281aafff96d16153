#pragma once

#include "core/records/GameUserObject.h"
#include "hub/PurchaseQuestion.h"

// There are two kinds of mines: those of the player's own server, and those for which all servers fight. Both have
// fields of four grades, and each field has spots, which pay whoever holds one. Their screens are the same; this is
// what they ask to tell the two apart, and what the server has told of each.
struct MineMode {
    enum Grade { Copper = 1, Silver, Gold, Diamond };
    static constexpr int OreSlips = 2070300; // the money of both shops

    const std::string module; // of its commands
    const char *hub, *field, *shop; // entry points of its screens
    const char* enter; // the one that asks the server first, whose answer opens the hub
    const char* exit; // where the hub leads back to
    const Value& fields; // the table: what holding a spot brings, and for how long
    const Purchase newGoods;
    unsigned GameUserObject::*const fightsLeft;
    std::string GameUserObject::*const levels; // of those whom the player meets there
    double GameUserObject::*const waitEnds; // then he may fight again

    struct Told {
        // The field that the player looked at last, with its spots: `index`, `time` (seconds left when the reply
        // came) and `ends` (server time of the end), and who holds it: `role_id`, `name`, `level`, `fname` (his guild).
        int grade = Copper;
        Value field = 10001, spots = Value::list();
    } told;

    static MineMode own, across;
    static void clear() { own.told = across.told = {}; }
};
