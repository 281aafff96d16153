#pragma once

#include "engine/Object.h"

#include <functional>
#include <string>
#include <string_view>

// A TCP connection that never waits. Everything is told during a later step.
class Socket : public Object {
public:
    std::function<void()> onConnected;
    std::function<void()> onClosed; // by the other side
    std::function<void(const std::string& reason)> onError; // no connection came about, or it broke
    std::function<void()> onData; // something new can be taken

    void connect(const std::string& host, int port); // leaves an earlier connection
    void close();
    bool isConnected() const { return _state == State::Connected; }
    bool isConnecting() const { return _state == State::Connecting; }

    bool write(std::string_view bytes); // leaves as soon as the connection stands; false: there is none
    std::string take(); // all that has arrived and was not taken yet

protected:
    void disposing() override;

private:
    friend void stepSockets();
    struct Connection;
    enum class State { Closed, Connecting, Connected };

    void step();
    void finishConnecting();
    void flush();
    void receive();
    void fail(const std::string& reason);

    State _state = State::Closed;
    Connection* _connection = nullptr;
    std::string _arrived, _leaving;
};

void stepSockets(); // called once a step
