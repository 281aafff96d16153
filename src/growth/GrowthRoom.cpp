#include "growth/GrowthRoom.h"

#include "hub/EntryPoints.h"

void registerGrowthRoom() { }
