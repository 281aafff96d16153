#include "core/records/GameUserObject.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "engine/Clock.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

std::optional<int> minutes; // until the next point

int timeForAPoint()
{
    return DataModel::setting("energyRecvTime").toInt();
}

int mostEnergy()
{
    return DataModel::setting("maxEnergy").toInt();
}

int inMinutes(double seconds)
{
    return static_cast<int>(std::ceil(seconds / 60));
}

} // namespace

unsigned GameUserObject::tokenNum()
{
    return static_cast<unsigned>(minutes.value_or(timeForAPoint() / 60));
}

void GameUserObject::build()
{
    BaseObject::build();
    mineWaitEnds = serverTime() + mineCD;
    acrossMineWaitEnds = serverTime() + acrossMineCD;
    recoverMp();
}

void GameUserObject::recoverMp()
{
    stopMPRecover();
    const UserObject& player = *DataModel::userObject;
    if (player.mp >= mostEnergy() || timeForAPoint() <= 0)
        return;
    const double sinceLast = double(player.timestamp) - player.mp_recover_time;
    const double untilNext = std::max(0.0, timeForAPoint() - sinceLast);
    _nextPoint = serverTime() + untilNext;
    minutes = inMinutes(untilNext);
    _timer = startTimer(this, 1000, [this] { tick(); });
}

void GameUserObject::stopMPRecover()
{
    stopTimer(std::exchange(_timer, 0));
}

// Points that are due come at once, also those of the time that the client has slept; the server's
// next record corrects them.
void GameUserObject::tick()
{
    UserObject& player = *DataModel::userObject;
    const int pointsBefore = player.mp, minutesBefore = *minutes;
    for (; player.mp < mostEnergy() && _nextPoint <= serverTime(); _nextPoint += timeForAPoint()) {
        ++player.mp;
        minutes = timeForAPoint() / 60;
    }
    if (player.mp < mostEnergy())
        minutes = std::min(*minutes, inMinutes(_nextPoint - serverTime()));
    else
        stopMPRecover();
    if (player.mp != pointsBefore || *minutes != minutesBefore)
        hub().refreshTopBar();
}
