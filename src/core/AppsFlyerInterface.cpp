#include "core/AppsFlyerInterface.h"

#include "core/GameConfig.h"
#include "engine/data/Json.h"
#include "engine/platform/NativeService.h"

namespace {

constexpr const char* ExtensionId = "com.brennot.Appsflyer";

void tell(std::string_view function, const Value& arguments)
{
    if (GameConfig::deviceType == "android")
        callNative(ExtensionId, function, arguments);
}

} // namespace

void AppsFlyerInterface::setDeveloperKey(std::string_view key, std::string_view appId)
{
    tell("setDeveloperKey", Value::list({key, appId}));
}

void AppsFlyerInterface::sendTracking()
{
    tell("sendTracking", Value::list());
}

void AppsFlyerInterface::sendTrackingWithValues(std::string_view eventName, const Value& values)
{
    tell("sendTrackingWithValues", Value::list({eventName, toJson(values)}));
}
