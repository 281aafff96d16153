#include "lineup/ReinforcementController.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/ReinforcementObject.h"

namespace {

void showBoard()
{
    hub().open("addReinforcementPanel");
}

}

void ReinforcementController::getAllReinforcement()
{
    call(
        "reinforcement/getAllReinforcement",
        [](const Value& reply) {
            const Value places = reply["reinforcement"];
            if (places.isNull())
                return;
            places.each([](std::string_view, const Value& row) {
                ReinforcementObject::take(row["id"], row["type"], row["roleCard_id"]);
            });
            showBoard();
        },
        Value::object({{"role_id", DataModel::userObject->id}}));
}

void ReinforcementController::changeReinforcement(const Value& place, const Value& ownedCard)
{
    call(
        "reinforcement/changeReinforcement",
        [](const Value& reply) {
            if (!reply["result"].isSet())
                return;
            ReinforcementObject::take(reply["pos"], reply["type"], reply["roleCard_id"]);
            showBoard();
        },
        Value::object({{"pos", place["pos"]}, {"roleCard_id", ownedCard}, {"type", place["type"]},
            {"role_id", DataModel::userObject->id}}));
}

void ReinforcementController::deleteReinforcement(const Value& pos)
{
    call(
        "reinforcement/deleteReinforcement",
        [](const Value& reply) {
            if (!reply["result"].isSet())
                return;
            DataModel::reinforcement.remove(reply["pos"].text());
            showBoard();
        },
        Value::object({{"pos", pos}}));
}
