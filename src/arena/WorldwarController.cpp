#include "arena/WorldwarController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

#include <algorithm>

namespace {

enum Text { Received = 10018, ClimbEnds = 10045 };
constexpr int Won = 1;

void takeRun(const Value& reply)
{
    WorldwarController::roleData = reply;
    DataModel::gameUserObject->worldwar_scroce = reply["worldwar"]["scroce"].toInt();
}

}

void WorldwarController::clear()
{
    lobbyData = roleData = Value::object();
}

int WorldwarController::floorsLeft(Stretch stretch)
{
    const int floor = std::max(1, roleData["worldwar"]["curlevel"].toInt());
    return stretch - (floor - 1) % stretch;
}

void WorldwarController::initWorldwar()
{
    call("worldwar/init", [](const Value& reply) {
        if (reply["worldwar"].empty())
            return endAsRefused();
        lobbyData = reply;
        takeRun(reply);
        hub().noteChange("worldwar");
        hub().open("addWorldwarMainPanel", true);
    });
}

void WorldwarController::chooseFirstBuff(const Value& kind)
{
    takeBuff(kind, 0, [] { hub().open("addWorldwarPanel", true); });
}

void WorldwarController::chooseHero(const Value& kind, const Value& cost)
{
    takeBuff(kind, cost, [] { hub().noteChange("worldwar"); });
}

// The server may have given the blessing, and its reply got lost. Then there is nothing to choose any more.
void WorldwarController::takeBuff(const Value& kind, const Value& cost, Action taken)
{
    on(GameEvent::ConnectionError, [taken] {
        make<WorldwarController>()->call("worldwar/init", [taken](const Value& reply) {
            if (reply["worldwar"].empty() || !reply["buff"].empty())
                return;
            takeRun(reply);
            taken();
        });
    });
    call(
        "worldwar/buff",
        [taken = std::move(taken)](const Value& reply) {
            if (reply["worldwar"].empty())
                return endAsRefused();
            takeRun(reply);
            taken();
        },
        Value::object({{"type", kind}, {"cost", cost}}));
}

// Where the reply got lost, the climb may have gone on, or be over: the lobby leads on.
void WorldwarController::fightStatr(const std::string& guard)
{
    on(GameEvent::ConnectionError, [] { make<WorldwarController>()->initWorldwar(); });
    call(
        "worldwar/battle",
        [](const Value& reply) {
            if (!reply.isNull())
                stage().addPlayer(reply, [reply] { endFight(reply); });
        },
        Value::object({{"type", guard}}));
}

// Runs again when the player has watched the fight once more: all that it stores is a state, not a change.
void WorldwarController::endFight(const Value& reply)
{
    const Value run = reply["worldwar"];
    if (reply["res"].toInt() != Won) {
        stage().addMsgboxPanel(
            getText(ClimbEnds, Value::object({{"level", run["maxlevel"]}, {"scroe", run["totalscroce"]}})), Box::Ok,
            [] { hub().open("addActivePanel"); });
        return;
    }
    if (const Value bonus = reply["awardKey"]["bag_change"]; !bonus.empty()) {
        BagUtil::put(bonus, RewardForm::List, BagUtil::putItemRecord);
        const Value item = bonus.items().back()["item_id"];
        stage().addMsgboxPanel(getText(Received) + BagUtil::awardName(item) + " x 1", Box::Ok);
    }
    BagUtil::put(reply["award"]["bag_change"], RewardForm::List, BagUtil::putItemRecord);
    takeRun(reply);
    hub().noteChange("worldwar");
    hub().noteChange("worldwarResult");
    hub().tellChanges();
}

void WorldwarController::getRank()
{
    call("worldwar/getRank", [](const Value& reply) {
        if (!reply.isNull())
            hub().open("addWorldwarRankPanel", reply["rank"]);
    });
}
