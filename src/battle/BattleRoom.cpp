#include "battle/BattleRoom.h"

#include "battle/ActivePointController.h"
#include "battle/ActivePointPanel.h"
#include "battle/ActiveSecondPanel.h"
#include "battle/CombinedcardPointPanel.h"
#include "battle/HeroPointPanel.h"
#include "battle/PointPanel.h"
#include "core/BattleSpeed.h"
#include "core/DataModel.h"
#include "core/ServerTime.h"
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

// Whether one of its activities is over.
bool hasRunOut(const Value& timetable)
{
    bool isOver = false;
    timetable.each([&](std::string_view, const Value& windows) {
        isOver |= !windows.empty() && windows.items().back()[1].toNumber() <= serverTime();
    });
    return isOver;
}

// The timetable that the caller brings, or the last one. The server is asked for the first, and when that has run out.
Ref<BasePanel> openActivities(const Value& timetable)
{
    const Value &open = ActiveSecondPanel::openPoint, &next = ActiveSecondPanel::nextPoint;
    if (timetable.isObject()) {
        ActiveSecondPanel::openPoint = timetable["open"];
        ActiveSecondPanel::nextPoint = timetable["nextOpen"];
    } else if ((open.empty() && next.empty()) || hasRunOut(open) || hasRunOut(next)) {
        make<ActivePointController>()->getActivePointTimer();
        return nullptr;
    }
    return make<ActiveSecondPanel>();
}

// Whose stages were shown last; else the first one.
std::string lastActivity()
{
    std::string activity = ActivePointPanel::type;
    DataModel::activePointList.each([&](std::string_view, const Value& stage) {
        if (activity.empty())
            activity = stage["type"].text();
    });
    return activity;
}

}

void registerBattleRoom()
{
    atSignOut([] {
        PointObject::newsetPointId = PointObject::newsetHeroPointId = 0;
        battleSpeed() = {};
        ActiveSecondPanel::openPoint = ActiveSecondPanel::nextPoint = Value::object();
        ActivePointPanel::type.clear();
    });
    registerEntryPoint({.name = "addPointPanel", .bar = "point", .open = openStages<PointPanel>});
    registerEntryPoint({.name = "addHeroPointPanel", .gate = "open_heroPoint", .open = openStages<HeroPointPanel>});
    registerEntryPoint({.name = "addCombinedcardPointPanel", .open = openStages<CombinedcardPointPanel>});
    registerAction("getActivePointTimer", [](const Value&) { make<ActivePointController>()->getActivePointTimer(); });
    registerEntryPoint({.name = "addActiveSencondPanel", .bar = "active", .open = openActivities});
    registerEntryPoint({.name = "addActivePointPanel", .open = [](const Value& activity) {
                            ActivePointPanel::type = activity.truthy() ? activity.text() : lastActivity();
                            return make<ActivePointPanel>();
                        }});
}
