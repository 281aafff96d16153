#pragma once

#include "core/BaseController.h"

#include <string>

// Trains a hero: the server proposes new values, which stay in his record until the player takes them.
class FosterController : public BaseController {
public:
    enum Kind { Normal = 1, Super = 2 }; // for silver, or for gems

    void foster(Kind kind, const std::string& hero);
};

// Takes the last proposal.
class FosterExecController : public BaseController {
public:
    void save(const std::string& hero);
};
