#include "arena/WorldBossController.h"

#include "core/Stage.h"

void WorldBossController::getStartTimer(Action then)
{
    call("wboss/getStartTimer", [then = std::move(then)](const Value& reply) {
        stage().worldBossTimer = reply["time"].toInt();
        then();
    });
}
