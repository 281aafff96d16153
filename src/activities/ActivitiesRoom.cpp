#include "activities/ActivitiesRoom.h"

#include "activities/ActivePanel.h"
#include "hub/EntryPoints.h"

void registerActivitiesRoom()
{
    registerEntryPoint(
        {.name = "addActivePanel", .bar = "active", .open = [](const Value&) { return make<ActivePanel>(); }});
}
