#pragma once

#include "engine/data/Value.h"

#include <string_view>

// Tells the service that counts where players come from. Only some devices have it.
struct AppsFlyerInterface {
    static void setDeveloperKey(std::string_view key, std::string_view appId);
    static void sendTracking(); // the game was started
    static void sendTrackingWithValues(std::string_view eventName, const Value& values);
};
