#include "arena/WorldBossController.h"

#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

#include <cmath>

namespace {

enum Text { Silver = 10016, Received = 10018, LastHit = 14055 };

// Replies tell only what has changed.
void takeFight(const Value& told)
{
    told.each([](std::string_view key, const Value& value) { WorldBossController::bossData.set(key, value); });
    if (!told["fightCD"].isNull())
        WorldBossController::waitEnds = serverTime() + told["fightCD"].toNumber();
    hub().noteChange("worldBoss");
}

void takeAttack(const Value& reply)
{
    Value told = Value::object({{"fightCD", reply["cd"]}});
    for (const char* key : {"atkCount", "value", "rank", "coin", "clearCount"})
        told.set(key, reply[key]);
    if (const std::string killer = reply["killerName"].text(); !killer.empty())
        told.set("killerName", killer);
    takeFight(told);
}

std::string silverOf(int heading, const Value& award)
{
    const std::string silver = award["gold"].text();
    return getText(heading) + "   " + (silver.empty() ? "" : getText(Silver) + " x" + silver + '\n');
}

std::string awardText(const Value& reply)
{
    const bool isKiller = reply["killer"].isSet() && reply["getKillAward"].isSet();
    return silverOf(Received, reply["award"]) + (isKiller ? silverOf(LastHit, reply["getKillAward"]) : "");
}

}

void WorldBossController::clear()
{
    bossData = Value::object();
    waitEnds = 0;
}

void WorldBossController::getStartTimer(Action then)
{
    call("wboss/getStartTimer", [then = std::move(then)](const Value& reply) {
        stage().worldBossTimer = reply["time"].toInt();
        then();
    });
}

void WorldBossController::getBaseInfo()
{
    call("wboss/getEnterInfo", [](const Value& reply) {
        if (!reply.empty())
            hub().open("addWorldBossEnterPanel", reply);
    });
}

void WorldBossController::init()
{
    call("wboss/init", [](const Value& reply) {
        if (reply["return_data"].empty())
            return endAsRefused();
        clear();
        takeFight(reply["return_data"]);
        hub().open("addWorldBossPanel");
    });
}

// Somebody may have killed him since the player looked. Where the reply got lost, the next wait may cost more already.
void WorldBossController::fight(Style style)
{
    on(GameEvent::ConnectionError, [] { make<WorldBossController>()->update(); });
    call(
        "wboss/atkBoss",
        [](const Value& reply) {
            if (reply["dead"].isSet()) {
                takeFight(Value::object({{"killerName", reply["killerName"]}}));
                stage().addMsgboxPanel(reply["dead"].text(), Box::Ok);
                return;
            }
            if (reply["init"].empty())
                return endAsRefused();
            stage().addPlayer(reply, [reply] {
                if (reply["award"].isSet())
                    stage().addMsgboxPanel(awardText(reply), Box::Ok);
            });
            takeAttack(reply);
        },
        Value::object({{"style", style}}));
}

void WorldBossController::addBuff(std::function<void(int percent)> raised)
{
    call("wboss/addBuff", [raised = std::move(raised)](const Value& reply) {
        if (reply["addBuff"].empty())
            return endAsRefused();
        const double buff = reply["addBuff"]["buff"].toNumber();
        raised(static_cast<int>(std::lround(100 * buff - 100 * bossData["buff"].toNumber())));
        bossData.set("buff", buff);
    });
}

void WorldBossController::update()
{
    tellsPlayer = false;
    call("wboss/update", [](const Value& reply) { takeFight(reply["return_data"]); });
}
