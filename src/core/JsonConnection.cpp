#include "core/JsonConnection.h"

#include "core/EasyBug.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/ResultController.h"
#include "core/Stage.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"

#include <algorithm>
#include <array>

namespace {

constexpr double timeNum = 30000; // milliseconds until a request is given up

// They never reach a developer's eyes.
constexpr std::array<std::string_view, 12> secrets = {"imei", "pw", "new_pw", "oldPw", "newPw", "password", "token",
    "token_key", "sessionkey", "cookie", "sign", "receipt"};

unsigned lastSent = 0, lastAnswered = 0; // places

// Sent by the server with each success, and back to it with each request.
std::string& sharedCookie()
{
    static std::string cookie;
    return cookie;
}

// Only what would break the address; the server reads the rest as it sent it.
std::string inAddress(std::string_view cookie)
{
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string escaped;
    for (const unsigned char c : cookie) {
        if (c > ' ' && c != '#' && c != 127)
            escaped += static_cast<char>(c);
        else
            (escaped += '%').append({digits[c / 16], digits[c % 16]});
    }
    return escaped;
}

// Some fields carry JSON as a text: the accounts of a device, for one.
void removeSecrets(Value value)
{
    if (!value.isObject() && !value.isList())
        return;
    for (const auto& [key, member] : value.entries()) {
        if (std::ranges::count(secrets, key) > 0) {
            value.remove(key);
            continue;
        }
        const std::string text = member.isText() ? member.text() : "";
        if (const auto inner = text.find_first_of("{[") != text.npos ? parseJson(text) : std::nullopt) {
            removeSecrets(*inner);
            value.set(key, toJson(*inner));
        } else {
            removeSecrets(member);
        }
    }
}

void showForDevelopers(const std::string& command, const char* what, const std::string& json)
{
    const auto message = [=]() -> std::vector<Value> {
        // Purchases carry their receipt as ordinary data.
        if (command.starts_with("pay/"))
            return {command, what};
        const Value shown = parseJson(json).value_or("no JSON");
        removeSecrets(shown);
        return {command, what, shown};
    };
    EasyBug::showData(message, json.size());
}

void showToPlayer(const ErrorObject& error)
{
    if (!hub().exists())
        return;
    if (error.en_msg == "gem_error")
        stage().addMsgboxPanel(error.content, Box::OkOrRecharge);
    else if (error.en_msg.substr(0, error.en_msg.find('_')) == "family")
        stage().addNewMsgBoxPanel(error.content, FamilyBox::Yes);
    else
        stage().addMsgboxPanel(error.content, Box::Ok);
}

}

JsonConnection::JsonConnection(const ConnectionObject& connection)
    : _path(connection.path), _command(connection.command), _body(toJson(connection.sendParams))
{
}

void JsonConnection::call()
{
    _session = stage().session;
    _place = ++lastSent;
    _exchange = sendHttp({
        .url = _path + _command + "?cookie=" + inAddress(sharedCookie()),
        .body = _body,
        .onStatus = whileAlive(this,
            [this](int) {
                if (onStart)
                    onStart();
            }),
        .onComplete = whileAlive(this, [this](const std::string& body) { read(body); }),
        .onError = whileAlive(this,
            [this](const std::string& reason) {
                EasyBug::showData([=, command = _command]() -> std::vector<Value> { return {command, reason}; });
                end(onFailed);
            }),
    });
    const Ref<JsonConnection> untilEnded(this);
    _timeOut = runLater(this, timeNum, [this, untilEnded] { end(onOvertime); });
    showForDevelopers(_command, "request", _body);
}

void JsonConnection::disposing()
{
    stopTimer(_timeOut);
    abandonHttp(_exchange); // a server that never answers would keep the connection for good
    onStart = onFailed = onOvertime = onOutdated = {};
    onSuccess = {};
    onError = {};
    Object::disposing();
}

void JsonConnection::read(const std::string& body)
{
    showForDevelopers(_command, "reply", body);
    const Value reply = parseJson(body).value_or(Value());
    const Value result = reply["protocol"]["result"], data = reply["data"];
    const bool isSuccess = result["status"].same(1);
    // What nobody understands is left to the time-out. An empty object may come as a list.
    if (!result.isObject() || (isSuccess && !data.isObject() && !data.isList()))
        return;
    if (_session != stage().session)
        end(onOutdated);
    else if (isSuccess)
        succeed(data, reply["protocol"]["cookie"].text());
    else
        refuse({result["msg"].text(), result["status"].toInt(), result["en_msg"].text()});
}

void JsonConnection::succeed(const Value& data, const std::string& cookie)
{
    const auto common = make<ResultController>();
    common->isOvertaken = _place < lastAnswered;
    lastAnswered = std::max(lastAnswered, _place);
    common->start(data);
    if (!cookie.empty())
        sharedCookie() = cookie;
    end(onSuccess, data);
}

void JsonConnection::refuse(const ErrorObject& error)
{
    if (tellsPlayer)
        showToPlayer(error);
    end(onError, error);
    if (error.content == "inner_server_error")
        eventBus().dispatchGameEvent(GameEvent::InnerServerError, error.value());
}

template <class... Outcome>
void JsonConnection::end(const std::function<void(Outcome...)>& tell, const std::type_identity_t<Outcome>&... outcome)
{
    const bool isOutdated = _session != stage().session;
    const auto last = tell;
    const auto outdated = onOutdated;
    dispose();
    if (isOutdated) {
        if (outdated)
            outdated();
    } else if (last) {
        last(outcome...);
    }
}
