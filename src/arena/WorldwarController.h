#pragma once

#include "core/BaseController.h"

// The commands of the tower, which the player climbs floor by floor. The server keeps his run; what it has last
// told of it stands here, and the screen on show hears when it changes: dataChanged("worldwar"), and after a won
// floor also "worldwarResult".
class WorldwarController : public BaseController {
public:
    // The run itself stands in both under `worldwar`.
    static inline Value lobbyData = Value::object(); // as the player found it when he entered
    static inline Value roleData = Value::object(); // as it is now; after a fight, its record to play back
    static void clear();

    // How many floors of a stretch are left to win: blessings and rewards come at the end of each.
    enum Stretch { ToBlessings = 3, ToRewards = 5 };
    static int floorsLeft(Stretch stretch);

    void initWorldwar(); // then opens the lobby
    void chooseFirstBuff(const Value& kind); // is free, and opens the tower's floors
    void chooseHero(const Value& kind, const Value& cost); // a blessing that is paid for with score
    void fightStatr(const std::string& guard); // "A", "B" or "C"
    void getRank(); // then opens the ranking; the callback gets its rows under `rank`

private:
    void takeBuff(const Value& kind, const Value& cost, Action taken);
    static void endFight(const Value& reply);
};
