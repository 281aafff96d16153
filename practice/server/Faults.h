#pragma once

#include "HttpServer.h"
#include "engine/data/Value.h"

#include <optional>
#include <string>
#include <vector>

// Something that goes wrong with one reply.
struct Fault {
    std::string kind; // refuse, drop, delay, garble, empty
    Value argument; // the message, or the seconds
    std::string errorKey; // of a refusal

    // Spoils a reply that is ready. (A refusal comes earlier: its command is not carried out.)
    void spoil(HttpReply& reply) const;
};

// What shall go wrong, as tests have ordered it.
class Faults {
public:
    // Takes an object as README.md describes it. False: not understood.
    bool order(const Value& order);
    void forget() { _orders.clear(); }

    // What the next reply to this command meets, if anything.
    std::optional<Fault> next(const std::string& command);

private:
    struct Order {
        Fault fault;
        std::string command; // "*": any
        int every; // 0: the next one only
        int seen = 0;
    };

    std::vector<Order> _orders;
};
