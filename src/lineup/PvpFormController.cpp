#include "lineup/PvpFormController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "lineup/PvpForm.h"

namespace {

constexpr int RaiseFailed = 20002; // text

// Replies that raise something tell only those parts of the formations that have changed.
void takeFormations(const Value& reply)
{
    if (!DataModel::formationlist.isObject())
        DataModel::formationlist = Value::object();
    for (const char* part : {"formation", "position"})
        if (const Value told = reply[part]; told.isSet()) {
            DataModel::formationlist.set(part, told);
            hub().noteChange("formationlist");
        }
}

void takeMatch(const Value& reply)
{
    PvpForm::take(Value::object({{"ranklist", reply["ranklist"]}, {"lineup", reply["lineup"]}}));
    std::vector<Value> rows = PvpForm::rankListForm.items();
    sortRows(rows, {{"rank", SortBy::Number}});
    PvpForm::rankListForm = Value::list();
    for (const Value& row : rows)
        PvpForm::rankListForm.push(row);
}

}

void PvpFormController::getListForm(const std::string& screen)
{
    call("lineup/getlist", [screen](const Value& reply) {
        PvpForm::take(reply);
        hub().open(screen, true);
    });
}

void PvpFormController::refreshRanklist()
{
    call("lineup/refreshRanklist", PvpForm::take);
}

void PvpFormController::getFightReport(Result shown)
{
    call("lineup/getfightReport", [shown = std::move(shown)](const Value& reply) {
        if (!reply["report"].isNull())
            shown(reply["report"]);
    });
}

// The ranks change with the last fight of a match only.
void PvpFormController::battle(const Value& rival, Result fought)
{
    const Value challenge = rival.isNull()
        ? Value()
        : Value::object({{"def_role_rank", rival["rank"]}, {"def_role_id", rival["role_id"]},
            {"def_role_server", rival["server"]}});
    if (!rival.isNull()) // the fight may count: the hub tells how many are left
        on(GameEvent::ConnectionError, [] { make<PvpFormController>()->getListForm(); });
    call(
        "lineup/battle",
        [fought = std::move(fought)](const Value& reply) {
            stage().addPlayer(reply, [reply, fought] {
                if (!reply["is_continue"].isSet())
                    takeMatch(reply);
                fought(reply);
                hub().tellChanges();
            });
        },
        challenge);
}

void PvpFormController::refreshCD()
{
    on(GameEvent::ConnectionError, [] { make<PvpFormController>()->getListForm(); }); // it may be paid for: not twice
    call("lineup/refreshcd", [](const Value& reply) { PvpForm::take(Value::object({{"lineup", reply["lineup"]}})); });
}

void PvpFormController::updatePosition(const Value& position, const std::string& attribute)
{
    call(
        "lineup/updatePosition",
        [](const Value& reply) {
            if (const Value raised = reply["issuccess"]; !raised.isNull() && !raised.isSet())
                stage().addMsgboxPanel(getText(RaiseFailed), Box::Ok);
            takeFormations(reply);
            BagUtil::put(reply["bag_change"], RewardForm::First, BagUtil::putItemCount);
        },
        Value::object({{"position_id", position}, {"position_key", attribute}}));
}

void PvpFormController::updateFormation(const Value& formation)
{
    call(
        "lineup/updateFormation",
        [](const Value& reply) {
            BagUtil::put(reply["bag_change"], RewardForm::First, BagUtil::putItemCount);
            takeFormations(reply);
        },
        Value::object({{"formation_id", formation}}));
}

void PvpFormController::updateRefine(const Value& position)
{
    call(
        "lineup/updateRefine",
        [](const Value& reply) {
            BagUtil::put(reply["bag_change"], RewardForm::List, BagUtil::putItemCount);
            takeFormations(Value::object({{"formation", reply["formation"]}}));
        },
        Value::object({{"position_id", position}}));
}

void PvpFormController::lineupShop(const Value& offer, int count, Result bought)
{
    // It may be paid for: the points tell.
    on(GameEvent::ConnectionError, [] { make<PvpFormController>()->getListForm("addPvpFormShopPanel"); });
    call("lineup/lineupShop", std::move(bought), Value::object({{"id", offer}, {"num", count}}));
}
