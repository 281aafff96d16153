#include "engine/platform/NativeService.h"

#include "engine/Trace.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "engine/platform/Settings.h"

// One POST for each call; the reply is a list of what the service says to it.
void callNative(std::string_view service, std::string_view function, const Value& arguments, NativeStatus onStatus)
{
    const std::string address = setting("services");
    if (address.empty())
        return;
    const std::string name = std::string(service) + '/' + std::string(function);
    sendHttp({
        .url = address + '/' + name,
        .body = toJson(arguments),
        .onComplete =
            [onStatus = std::move(onStatus)](const std::string& body) {
                if (onStatus)
                    for (const Value& status : parseJson(body).value_or(Value()).items())
                        onStatus(status["code"].text(), status["level"].text());
            },
        .onError = [name](const std::string& reason) { trace(name + " does not answer: " + reason); },
    });
}
