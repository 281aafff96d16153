#include "hub/LoginController.h"

#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/Hub.h"
#include "engine/data/Json.h"
#include "engine/platform/Settings.h"

namespace {

// Whichever way the player signs in, the server tells which accounts this device has.
BaseController::Result keepAccounts(BaseController::Result then)
{
    return [then = std::move(then)](const Value& reply) {
        if (auto accounts = parseJson(reply["accountList"].text()))
            DataModel::accountList = std::move(*accounts);
        then(reply);
    };
}

}

void LoginController::login(Action then)
{
    GameConfig::platformPara.set("id", setting("channelid"));
    GameConfig::platformPara.set("rcName", "sns/login");
    then();
}

void LoginController::getAccounts(Result result, Action failed, Error refused)
{
    call("sns/getAccounts", std::move(result), {}, std::move(refused), failed, failed);
}

void LoginController::accountLogin(const Value& account, Result result, Error error, Action failed)
{
    call("sns/login_oumei", keepAccounts(std::move(result)), account, std::move(error), failed, failed);
}

void LoginController::checkToken(const Value& account, Result result, Error error, Action failed)
{
    call("sns/checkToken", keepAccounts(std::move(result)), account, std::move(error), failed, failed);
}

void LoginController::createNewAccount(const Value& account, Result result)
{
    callOnTheWayIn("sns/regest_oumei", std::move(result), account, [] {});
}

void LoginController::changePassword(const Value& passwords, Result result)
{
    call("sns/changePassword", std::move(result), passwords);
}

void LoginController::loginInitGame(Action then, Action failed)
{
    const Value& account = GameConfig::platformPara;
    sendObject = Value::object({{"id", account["id"]}, {"pw", account["password"]}});
    for (const char* optional : {"name", "sessionkey"})
        if (!account[optional].isNull())
            sendObject.set(optional, account[optional]);
    callOnTheWayIn(
        account["rcName"].text(),
        [then = std::move(then)](const Value& data) {
            gameConfig().mainVersion = data["version"].text();
            gameConfig().updateurl = data["updateurl"].text();
            gameConfig().isNeedCreateName = data["isNeedCreateName"].isSet();
            then();
        },
        sendObject, std::move(failed));
}

void LoginController::createName(const std::string& name, std::function<void(bool)> then)
{
    call(
        "init/newChangeName",
        [name, then = std::move(then)](const Value& data) {
            const Value accepted = data["name"];
            const bool isTaken = data["duplicate"].isSet();
            const bool isTold = accepted.isSet() || accepted.same(name); // he may want to be called "0"
            // That the name is free may be all that the server tells.
            if (!isTold && data.has("name") && !data.has("duplicate"))
                return endAsRefused();
            if (!isTaken) {
                DataModel::userObject->name = isTold ? accepted.text() : name;
                gameConfig().isNeedCreateName = false;
                hub().refreshTopBar();
            }
            then(isTaken);
        },
        Value::object({{"name", name}}));
}

void ServersChooseController::connect(Action then, std::function<void(const std::string& reason)> failed)
{
    const Action lost = [failed] { failed("The game server cannot be reached."); };
    call(
        "sns/chooseServers",
        [then = std::move(then)](const Value& data) {
            gameConfig().configVersion = data["configVersion"].text();
            gameConfig().dynamic_resource = data["dynamic_resource"].text();
            then();
        },
        {}, [failed](const ErrorObject& refusal) { failed(refusal.content); }, lost, lost);
}
