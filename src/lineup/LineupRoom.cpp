#include "lineup/LineupRoom.h"

#include "hub/EntryPoints.h"

void registerLineupRoom() { }
