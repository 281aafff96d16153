#include "items/ItemsRoom.h"

#include "hub/EntryPoints.h"

void registerItemsRoom() { }
