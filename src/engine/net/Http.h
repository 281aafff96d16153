#pragma once

#include <functional>
#include <optional>
#include <string>

// One exchange over HTTP or HTTPS. The address and the body are taken as they are at sending. What
// comes back is told during a later step, never inside the call that sends.
struct HttpRequest {
    std::string url;
    std::optional<std::string> body; // with a body it is a POST, without one a GET

    std::function<void(int status)> onStatus; // once, before anything of the body
    std::function<void(double received, double total)> onProgress; // bytes; a total of 0 is not known
    // One of these two ends the exchange. A status of 400 and above is an error, and so is a body that
    // is shorter than announced.
    std::function<void(std::string body)> onComplete;
    std::function<void(const std::string& reason)> onError;
};

using HttpId = unsigned;
HttpId sendHttp(HttpRequest request);
void abandonHttp(HttpId id); // nothing more is told; 0 and ended requests are fine
void stepHttp(); // tells what has come; called once a step
int httpWaiting(); // requests on their way
// Before a sleep from which the client may never wake: waits until the commands have left, a second at most.
void sendWaitingHttp();

// The address that a link leads to, seen from the page at `base`; empty unless it is one of HTTP or
// HTTPS.
std::string resolveUrl(const std::string& base, const std::string& link);

// Whether others can read what is sent there: it leaves this machine, and not by HTTPS.
bool isReadableOnItsWay(const std::string& url);
