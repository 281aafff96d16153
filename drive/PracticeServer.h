#pragma once

#include "engine/data/Value.h"

#include <memory>
#include <string>
#include <sys/types.h>

// A practice server of one's own, started for a play and ended with it.
class PracticeServer {
public:
    explicit PracticeServer(const std::string& player, bool isInReview = false, const std::string& newVersion = "");
    ~PracticeServer();
    PracticeServer(const PracticeServer&) = delete;
    PracticeServer& operator=(const PracticeServer&) = delete;

    const std::string& address() const { return _address; } // "" when it did not start
    // Lets the server outlive this program, for the one that takes its place.
    Value handOver() const;
    static std::unique_ptr<PracticeServer> takeOver(const Value& left);
    // A word to its control addresses: ask("sent") answers what has been received.
    Value ask(const std::string& what, const Value& fields = Value::object()) const;

private:
    PracticeServer() = default;

    std::string _address;
    pid_t _process = -1;
    int _input = -1; // it ends when this pipe closes
};
