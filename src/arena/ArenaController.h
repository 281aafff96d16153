#pragma once

#include "core/BaseController.h"

// The commands of the arena: a ladder on which each player holds a place, and may take a better one from who
// holds it. What the server has told of it stands here, and screens hear of it: dataChanged("arena"), and
// "arenaAward" when one for his place waits or has been paid.
class ArenaController : public BaseController {
public:
    static inline Value rankList = Value::list(); // players of the ladder, the best first
    // The player's own record: `rank` (from 0), `battle_times` (today), and the server times at which his wait
    // ends and the next awards come, `cd_time` and `awards_time`. `award` is true when one waits for him.
    static inline Value roleData = Value::object();
    static inline bool isCanGet = false; // it still waits
    static void clear();

    static int BATTLE_COUNT(); // fights a day

    void getList(); // then the arena opens
    void fight(const Value& rival); // a row of the ladder
    void refreshCD(); // pays for the end of the wait
    void getArenaAward();
    void getEquipArena(const Value& offer); // of the honour shop

    // The last fights: `info` to read, `result` (won), and `time`, by which a fight can be watched again.
    void getReport(Result shown);
    void getReportFight(const Value& time);
};
