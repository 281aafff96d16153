#include "lineup/LineupRoom.h"

#include "core/SignOut.h"
#include "hub/EntryPoints.h"
#include "lineup/PvpForm.h"

void registerLineupRoom()
{
    atSignOut(PvpForm::clear);
}
