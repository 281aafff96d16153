#pragma once

#include "core/records/BaseObject.h"

// What the game counts for the player from day to day, and the timer by which energy comes back.
class GameUserObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    bool isMail = false; // unread letters
    bool can_task_record = false; // an achievement can be claimed
    Level answerCount = 0;
    bool daySgin = false; // today's sign-in award waits
    bool noodle = false; // free energy waits
    int worldwar_scroce = 0;
    bool canpointAward = true; // every stage of the area on show has all its stars
    int ContinuCount = 0; // awards for logging in day after day that are left to take
    unsigned mineCount = 0, acrossMineCount = 0; // attempts left
    std::string mineLeve = "0-75", acrossMineLeve = "0-75"; // level range of the mines on offer
    int mineCD = 0, acrossMineCD = 0; // seconds to wait, when this record came
    double mineWaitEnds = 0, acrossMineWaitEnds = 0; // by the server's time
    Value shopBuyCounts = Value::object(); // how many the player bought of each shop row

    FIELDS(GameUserObject, BaseObject, isMail, can_task_record, answerCount, daySgin, noodle, worldwar_scroce,
        canpointAward, ContinuCount, mineCount, acrossMineCount, mineLeve, acrossMineLeve, mineCD, acrossMineCD,
        shopBuyCounts)

    // Begins the countdown anew, from the player's present record.
    void recoverMp();
    void stopMPRecover();
    // Minutes until the next point of energy; kept from player to player.
    static unsigned tokenNum();

protected:
    void build() override;

private:
    void tick();

    double _nextPoint = 0; // when it comes, by the server's time
    unsigned _timer = 0;
};
