#include "battle/BattleRoom.h"

#include "battle/ActivePointController.h"
#include "battle/ActivePointPanel.h"
#include "battle/ActiveSecondPanel.h"
#include "battle/CombinedcardPointPanel.h"
#include "battle/HeroPointPanel.h"
#include "battle/PointPanel.h"
#include "core/BattleSpeed.h"
#include "core/SignOut.h"
#include "core/records/PointObject.h"
#include "hub/EntryPoints.h"

namespace {

// Opens the screen on the newest area, or on the one that the caller names.
template <class Panel>
Ref<BasePanel> openStages(const Value& area)
{
    const auto panel = make<Panel>();
    if (area.truthy())
        panel->IndexArean(area.toInt());
    return panel;
}

}

void registerBattleRoom()
{
    atSignOut([] {
        PointObject::newsetPointId = PointObject::newsetHeroPointId = 0;
        battleSpeed() = {};
    });
    registerEntryPoint({.name = "addPointPanel", .bar = "point", .open = openStages<PointPanel>});
    registerEntryPoint({.name = "addHeroPointPanel", .gate = "open_heroPoint", .open = openStages<HeroPointPanel>});
    registerEntryPoint({.name = "addCombinedcardPointPanel", .open = openStages<CombinedcardPointPanel>});
    registerEntryPoint({.name = "getActivePointTimer", .open = [](const Value&) {
                            make<ActivePointController>()->getActivePointTimer();
                            return nullptr;
                        }});
    registerEntryPoint({.name = "addActiveSencondPanel", .bar = "active", .open = [](const Value&) {
                            return make<ActiveSecondPanel>();
                        }});
    registerEntryPoint({.name = "addActivePointPanel", .open = [](const Value&) { return make<ActivePointPanel>(); }});
}
