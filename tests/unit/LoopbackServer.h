#pragma once

#include <arpa/inet.h>
#include <chrono>
#include <netinet/in.h>
#include <string>
#include <string_view>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

// A server with one guest at a time, on the loopback address. It only acts when the test says so.
class LoopbackServer {
public:
    LoopbackServer()
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        bind(_door, reinterpret_cast<sockaddr*>(&address), length);
        listen(_door, 8);
        getsockname(_door, reinterpret_cast<sockaddr*>(&address), &length);
        _port = ntohs(address.sin_port);
    }
    ~LoopbackServer()
    {
        hangUp();
        ::close(_door);
    }

    int port() const { return _port; }
    std::string address() const { return "http://127.0.0.1:" + std::to_string(_port); }

    // What the guest has sent since it came.
    const std::string& heard()
    {
        if (_guest < 0)
            _guest = accept4(_door, nullptr, nullptr, SOCK_NONBLOCK);
        char bytes[4096];
        for (ssize_t count; _guest >= 0 && (count = recv(_guest, bytes, sizeof bytes, 0)) > 0;)
            _heard.append(bytes, static_cast<std::size_t>(count));
        return _heard;
    }
    void say(std::string_view bytes) { ::send(_guest, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    void hangUp()
    {
        if (_guest >= 0)
            ::close(_guest);
        _guest = -1;
        _heard.clear();
    }

private:
    int _door = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    int _guest = -1;
    int _port = 0;
    std::string _heard;
};

// Runs `step` until the condition holds; false when that takes unreasonably long.
template <class Step, class Condition>
bool runUntil(Step step, Condition condition)
{
    for (int i = 0; i < 5000; ++i) {
        step();
        if (condition())
            return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
}
