#pragma once

#include "World.h"

// What one client says goes to all, and a second later somebody answers in the same form: an AMF3 object in the
// guild's chat, JSON in the country's.
struct ChatLine {
    Value fields; // what the line says; empty when it is neither
    std::string answer; // what somebody else says to it; empty when nobody does
};
ChatLine readChatLine(const World& world, const std::string& bytes);
