#pragma once

#include <string>

// Asks the device who it is. Only phones tell: elsewhere there is no dispatcher.
class AneDispatcher {
public:
    virtual ~AneDispatcher() = default;
    virtual std::string GetDeviceId() = 0;
    virtual std::string GetLocalMacAddress() = 0;
};

// The platform's own; null without one.
inline AneDispatcher*& aneDispatcher()
{
    static AneDispatcher* dispatcher = nullptr;
    return dispatcher;
}

// By this the server knows the accounts that signed in here, so no two installations may share it:
// the device's own, else a random one that is kept.
std::string deviceId();
