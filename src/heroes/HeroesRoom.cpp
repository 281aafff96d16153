#include "heroes/HeroesRoom.h"

#include "hub/EntryPoints.h"

void registerHeroesRoom() { }
