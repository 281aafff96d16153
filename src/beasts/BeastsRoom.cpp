#include "beasts/BeastsRoom.h"

#include "hub/EntryPoints.h"

void registerBeastsRoom() { }
