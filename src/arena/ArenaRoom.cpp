#include "arena/ArenaRoom.h"

#include "hub/EntryPoints.h"

void registerArenaRoom() { }
