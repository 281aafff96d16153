#include "core/records/GameUserObject.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/Clock.h"

#include <optional>

namespace {

constexpr int TickTime = 10;        // seconds

std::optional<int> minutes;         // until the next point

int timeForAPoint()
{
    return DataModel::setting("energyRecvTime").toInt();
}

int mostEnergy()
{
    return DataModel::setting("maxEnergy").toInt();
}

int inMinutes(int seconds)
{
    return (seconds + 59) / 60;
}

} // namespace

unsigned GameUserObject::tokenNum()
{
    return static_cast<unsigned>(minutes.value_or(timeForAPoint() / 60));
}

void GameUserObject::build()
{
    BaseObject::build();
    recoverMp();
}

void GameUserObject::recoverMp()
{
    stopMPRecover();
    const UserObject& player = *DataModel::userObject;
    if (player.mp >= mostEnergy())
        return;
    const int sinceLast = player.timestamp - player.mp_recover_time;
    _untilFull = (mostEnergy() - player.mp) * timeForAPoint() - sinceLast;
    _untilNext = std::max(0, timeForAPoint() - sinceLast);
    minutes = inMinutes(_untilNext);
    if (_untilFull != 0)
        _timer = startTimer(this, TickTime * 1000, [this] { tick(); });
}

void GameUserObject::stopMPRecover()
{
    stopTimer(std::exchange(_timer, 0));
}

// The point that is due comes at once; the server's next record corrects it.
void GameUserObject::tick()
{
    _untilFull -= TickTime;
    _untilNext -= TickTime;
    if (_untilNext > 0) {
        if (*minutes > inMinutes(_untilNext)) {
            --*minutes;
            hub().refreshTopBar();
        }
        return;
    }

    minutes = std::max(0, *minutes - 1);
    _untilNext = timeForAPoint();
    if (UserObject& player = *DataModel::userObject; player.mp < mostEnergy() && *minutes == 0) {
        ++player.mp;
        minutes = timeForAPoint() / 60;
        hub().refreshTopBar();
    }
    if (_untilFull <= 0)
        stopMPRecover();
}
