#pragma once

#include "engine/Object.h"

#include <string>

// Shows the receipt of a purchase to the server that the setting `receiptCheck` names. When that one finds it good,
// the device forgets the purchase, and the game server is asked what it has brought.
class PayURLLoader : public Object {
public:
    explicit PayURLLoader(std::string identifier) : identifier(std::move(identifier)) { }

    void load(const std::string& receipt);

    const std::string identifier; // of the purchase, among the `transactions` that the device keeps

private:
    void read(const std::string& answer) const;
};
