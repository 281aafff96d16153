#pragma once

#include "core/BaseController.h"

// Speaks about the world boss, whom all players fight together. What the server has told of the fight stands here;
// its screen hears of each change: dataChanged("worldBoss").
class WorldBossController : public BaseController {
public:
    // Of the boss: `bosshp` and `curHp`, his life; `killerName`, who has struck last; `tops`, who has dealt most
    // damage. Of the player: `value` (damage), `rank`, `coin`, `atkCount`, `clearCount` (waits paid off), and `buff`,
    // the power that he has bought (1 is 100 %).
    static inline Value bossData = Value::object();
    static inline double waitEnds = 0; // server time of the player's next free attack
    static void clear();

    // Asks how long it is until he comes; the stage keeps the answer in `worldBossTimer`.
    void getStartTimer(Action then);
    void getBaseInfo(); // then the lobby opens
    void init(); // then the fight screen opens

    enum Style { Free, PaysForWait };
    void fight(Style style);
    void addBuff(std::function<void(int percent)> raised);
    void update(); // in the background: nobody is told when it fails
};
