#include "core/BaseController.h"

#include "core/AneDispatcher.h"
#include "core/GameConfig.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/InitController.h"
#include "core/Stage.h"

#include <algorithm>
#include <array>

namespace {

constexpr const char* ConnectionLost = "Network connection error";

// Sign-in, start-up and the tutorial's reports run without a spinner.
constexpr std::array<std::string_view, 7> commandsWithoutSpinner
    = {"sns/loginTest", "sns/ppLoginTest", "sns/login", "init", "init/guide", "sns/chooseServers", "sns/tbtLogin"};

void addCommonFields(Value& params)
{
    const std::string& server = stage().connectPath;
    params.set("serversName", server.empty() ? Value() : Value(server));
    params.set("verify", stage().verify);
    params.set("tv_index", stage().TV_index);
    params.set("packgeName", gameConfig().currentPackgeName);
    params.set("imei", deviceId());
    AneDispatcher* device = aneDispatcher();
    params.set("mac", device ? Value(device->GetLocalMacAddress()) : Value());
}

void giveBack(const BaseController& controller)
{
    if (const auto then = controller.failed)
        then();
}

void takeReply(BaseController& controller, const Value& data, const BaseController::Result& result,
    const BaseController::Action& endRequest)
{
    if (data["verify"].truthy())
        stage().verify = data["verify"].toInt();
    BaseController::isAnswering = true;
    BaseController::isRefused = false;
    if (result)
        result(data);
    BaseController::isAnswering = false;
    const bool isRefused = BaseController::isRefused;
    hub().tellChanges();
    endRequest();
    if (isRefused) {
        giveBack(controller);
        return;
    }
    if (const auto then = controller.callback) // a copy, since it may dispose the controller
        then(data);
    controller.send(GameEvent::Complete, data);
    hub().tellChanges(); // which came from those who heard of it
}

}

void BaseController::call(
    const std::string& command, Result result, Value params, Error error, Action fault, Action overtime)
{
    const bool hasSpinner = tellsPlayer && std::ranges::count(commandsWithoutSpinner, command) == 0;
    if (hasSpinner)
        stage().addConnectionLoading();
    const auto endRequest = [hasSpinner](bool isLost = false) {
        if (hasSpinner)
            stage().removeConnectionLoading();
        InitController::requestEnds(isLost);
    };
    if (!params.isObject())
        params = Value::object();
    addCommonFields(params);

    const Ref<BaseController> self(this); // kept until the request has ended
    const Ref<JsonConnection> exchange
        = make<JsonConnection>(ConnectionObject{gameConfig().apiMainPath, command, params});
    exchange->tellsPlayer = tellsPlayer;
    exchange->onStart = [] { eventBus().dispatchGameEvent(GameEvent::ConnectionStart); };
    exchange->onOutdated = endRequest;
    exchange->onSuccess = [=](const Value& data) { takeReply(*self, data, result, endRequest); };
    exchange->onError = [=](const ErrorObject& refusal) {
        endRequest();
        error ? error(refusal) : self->send(GameEvent::Error, refusal.value());
        giveBack(*self);
    };
    exchange->onFailed = [=] {
        if (fault) {
            fault();
        } else {
            if (self->tellsPlayer)
                stage().addMsgboxPanel(ConnectionLost, Box::Ok);
            self->send(GameEvent::ConnectionError);
        }
        endRequest(true);
        giveBack(*self);
    };
    exchange->onOvertime = [=] {
        overtime ? overtime() : self->send(GameEvent::ConnectionError);
        endRequest(true);
        giveBack(*self);
    };
    InitController::requestBegins();
    exchange->call();
}

bool BaseController::tellsNothing(const Value& reply, std::initializer_list<const char*> fields)
{
    return !reply["user_change"].isSet()
        && std::ranges::none_of(fields, [&reply](const char* field) { return reply[field].isSet(); });
}

void BaseController::callOnTheWayIn(const std::string& command, Result result, Value params, Action failed)
{
    const auto tell = [failed = std::move(failed)](const std::string& what) {
        failed();
        stage().addMsgboxPanel(what, Box::Ok);
    };
    const Action lost = [tell] { tell(ConnectionLost); };
    call(
        command, std::move(result), std::move(params), [tell](const ErrorObject& refusal) { tell(refusal.content); },
        lost, lost);
}

void BaseController::disposing()
{
    callback = {};
    failed = {};
    Controller::disposing();
}
