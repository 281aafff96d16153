#include "arena/ArenaController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/Json.h"
#include "engine/data/SortRows.h"

namespace {

enum Text { Climbed = 10013, FightIsOver, GemsName, SilverName, HonourName, Received, Bought };

constexpr const char *PointsOfVictory = "30", *PointsOfDefeat = "10";

void tell(const std::string& text)
{
    stage().addMsgboxPanel(text, Box::Ok);
}

// Takes those parts that a reply carries.
void takeArena(const Value& reply)
{
    if (reply["ranklist"].isSet()) {
        std::vector<Value> rows = reply["ranklist"].items();
        sortRows(rows, {{"rank", SortBy::Number}});
        ArenaController::rankList = Value::list();
        for (const Value& row : rows)
            ArenaController::rankList.push(row);
    }
    if (reply["arena"].isSet())
        ArenaController::roleData = reply["arena"];
    hub().noteChange("arena");
}

std::string outcome(const Value& fight, int rankBefore)
{
    const bool isWon = fight["fight_result"].toInt() == 1;
    const int climbed = rankBefore - fight["arena"]["rank"].toInt();
    const char* const points = isWon ? PointsOfVictory : PointsOfDefeat;
    return isWon && climbed > 0
        ? getText(Climbed, Value::object({{"point", points}, {"rank", std::to_string(climbed)}}))
        : getText(FightIsOver, Value::object({{"point", points}}));
}

std::string awardText(const Value& award)
{
    std::string text = getText(Received) + '\n';
    for (const auto& [thing, count] : award.entries()) {
        for (const auto& [name, label] : {std::pair("gold", SilverName), {"honor", HonourName}, {"gem", GemsName}})
            if (thing == name)
                text += getText(label) + count.text();
        text += '\n';
    }
    return text;
}

}

void ArenaController::clear()
{
    rankList = Value::list();
    roleData = Value::object();
    isCanGet = false;
}

int ArenaController::BATTLE_COUNT()
{
    return DataModel::setting("arena_day_times").toInt();
}

void ArenaController::getList()
{
    call("arena/getlist", [](const Value& reply) {
        takeArena(reply);
        isCanGet = roleData["award"].isSet();
        hub().noteChange("arenaAward");
        hub().open("addArenaPanel", true);
    });
}

// The places change on the screen when the fight has been watched. Where the reply got lost, the player may have to
// rest all the same.
void ArenaController::fight(const Value& rival)
{
    on(GameEvent::ConnectionError, [] { make<ArenaController>()->getList(); });
    call(
        "arena/battle",
        [](const Value& reply) {
            stage().addPlayer(reply, [reply, before = roleData["rank"].toInt()] {
                tell(outcome(reply, before));
                takeArena(reply);
                hub().tellChanges();
                // He may have watched it until after midnight: the reply is of yesterday.
                if (const double due = roleData["awards_time"].toNumber(); due > 0 && due <= serverTime())
                    make<ArenaController>()->getList();
            });
        },
        Value::object({{"def_role_rank", rival["rank"]}, {"def_role_id", rival["id"]}}));
}

void ArenaController::refreshCD()
{
    on(GameEvent::ConnectionError, [] { make<ArenaController>()->getList(); }); // it may be paid for: not twice
    call("arena/refreshcd", [](const Value& reply) { takeArena(Value::object({{"arena", reply["arena"]}})); });
}

void ArenaController::getArenaAward()
{
    on(GameEvent::ConnectionError, [] { make<ArenaController>()->getList(); }); // it may be his all the same
    call("arena/awards", [](const Value& reply) {
        if (tellsNothing(reply, {"award"}))
            return endAsRefused();
        tell(awardText(reply["award"]));
        isCanGet = false;
        hub().noteChange("arenaAward");
    });
}

void ArenaController::getEquipArena(const Value& offer)
{
    call(
        "arena/getEquip",
        [](const Value& reply) {
            if (reply["bag_change"].empty())
                return;
            BagUtil::put(reply["bag_change"], RewardForm::First, BagUtil::putGoodsRecord);
            tell(getText(Bought));
        },
        Value::object({{"id", offer}}));
}

void ArenaController::getReport(Result shown)
{
    call("arena/getfightReport", [shown = std::move(shown)](const Value& reply) {
        if (!reply["report"].isNull())
            shown(parseEach(reply["report"]));
    });
}

void ArenaController::getReportFight(const Value& time)
{
    call(
        "arena/getReportArena", [](const Value& reply) { stage().watchAgain(reply); }, Value::object({{"time", time}}));
}
