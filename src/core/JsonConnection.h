#pragma once

#include "engine/Clock.h"
#include "engine/data/Value.h"

#include <functional>
#include <string>

// One command for the game server.
struct ConnectionObject {
    std::string path; // the address up to the command
    std::string command; // "barrier/start"
    Value sendParams;
};

// Why the server refused a command.
struct ErrorObject {
    std::string content; // told to the player
    int status = 0;
    std::string en_msg; // the same as a key

    Value value() const { return Value::object({{"content", content}, {"status", status}, {"en_msg", en_msg}}); }
};

// Sends one command and reads its reply. It ends once, in one of the ways below; whatever comes
// later is ignored.
class JsonConnection : public Object {
public:
    // The fields are written down here; the caller may change them afterwards.
    explicit JsonConnection(const ConnectionObject& connection);

    std::function<void()> onStart; // the response has begun
    std::function<void(const Value& data)> onSuccess;
    std::function<void(const ErrorObject& error)> onError; // the server refused
    std::function<void()> onFailed; // the connection did
    std::function<void()> onOvertime;
    std::function<void()> onOutdated; // the player has signed out since

    bool tellsPlayer = true; // why the server refused, in a box

    void call();

protected:
    void disposing() override;

private:
    void read(const std::string& body);
    void succeed(const Value& data, const std::string& cookie);
    void refuse(const ErrorObject& error);
    template <class... Outcome>
    void end(const std::function<void(Outcome...)>& tell, const std::type_identity_t<Outcome>&... outcome);

    std::string _path, _command, _body;
    unsigned _session = 0;
    unsigned _place = 0; // among all that were sent
    TimerId _timeOut = 0;
    unsigned _exchange = 0;
};
