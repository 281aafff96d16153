#include "engine/net/Http.h"

#include <algorithm>
#include <arpa/inet.h>
#include <chrono>
#include <curl/curl.h>
#include <memory>
#include <string_view>
#include <strings.h>
#include <utility>
#include <vector>

namespace {

constexpr long mostRedirects = 10;
constexpr long secondsToConnect = 15;
constexpr long secondsWithoutAByte = 60; // then a download counts as lost
// Common servers close a connection that has been idle for 5 seconds, and a command that meets the closing on
// its way fails. curl counts full seconds: this stands for up to 4.
constexpr long secondsToKeepIdle = 3;
constexpr std::size_t mostBytes = 512u << 20;
constexpr std::chrono::milliseconds longestLeaving{1000}, leavingStep{20};

struct Exchange {
    Exchange(HttpId id, HttpRequest request);
    Exchange(const Exchange&) = delete;
    ~Exchange();

    HttpId id;
    HttpRequest request;
    CURL* transfer;
    std::size_t given = 0; // of the body
    std::string received;
    int status = 0; // once the head of the response is there
    bool toldStatus = false;
    std::size_t toldBytes = 0;
    CURLcode result = CURLE_OK;
    bool ended = false;
    bool abandoned = false;
};

// Never destroyed: what the callbacks hold may reach for objects that are gone at the program's end.
std::vector<std::shared_ptr<Exchange>>& exchanges()
{
    static auto& all = *new std::vector<std::shared_ptr<Exchange>>;
    return all;
}

CURLM* transfers()
{
    static CURLM* const all = [] {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        return curl_multi_init();
    }();
    return all;
}

int statusOf(CURL* transfer)
{
    long status = 0;
    curl_easy_getinfo(transfer, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

std::size_t takeHeader(const char* line, std::size_t, std::size_t length, void* exchange)
{
    auto& self = *static_cast<Exchange*>(exchange);
    const int status = statusOf(self.transfer);
    const bool isLast = std::string_view(line, length) == "\r\n";
    const bool mayBeFollowed = status < 200 || (status >= 300 && status < 400);
    if (isLast && !mayBeFollowed)
        self.status = status;
    return length;
}

std::size_t takeBody(const char* bytes, std::size_t, std::size_t count, void* exchange)
{
    std::string& received = static_cast<Exchange*>(exchange)->received;
    if (received.size() + count > mostBytes)
        return 0;
    received.append(bytes, count);
    return count;
}

// Gives the body once, and there is no way back to its beginning. So on a kept connection curl can't send a
// command again by itself when the reply gets lost, and the player never pays twice.
std::size_t giveBody(char* to, std::size_t, std::size_t most, void* exchange)
{
    auto& self = *static_cast<Exchange*>(exchange);
    const std::size_t count = self.request.body->copy(to, most, self.given);
    self.given += count;
    return count;
}

Exchange::Exchange(HttpId id, HttpRequest sent) : id(id), request(std::move(sent)), transfer(curl_easy_init())
{
    curl_easy_setopt(transfer, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(transfer, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(transfer, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(transfer, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(transfer, CURLOPT_MAXREDIRS, mostRedirects);
    curl_easy_setopt(transfer, CURLOPT_CONNECTTIMEOUT, secondsToConnect);
    curl_easy_setopt(transfer, CURLOPT_MAXAGE_CONN, secondsToKeepIdle);
    curl_easy_setopt(transfer, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(transfer, CURLOPT_HEADERFUNCTION, takeHeader);
    curl_easy_setopt(transfer, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(transfer, CURLOPT_WRITEFUNCTION, takeBody);
    curl_easy_setopt(transfer, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(transfer, CURLOPT_PRIVATE, this);
    if (request.body) {
        curl_easy_setopt(transfer, CURLOPT_POST, 1L);
        curl_easy_setopt(transfer, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body->size()));
        curl_easy_setopt(transfer, CURLOPT_READFUNCTION, giveBody);
        curl_easy_setopt(transfer, CURLOPT_READDATA, this);
    } else {
        // Not for commands: this time runs on while the client sleeps, and would drop a reply that has
        // come meanwhile. The player would pay again.
        curl_easy_setopt(transfer, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(transfer, CURLOPT_LOW_SPEED_TIME, secondsWithoutAByte);
    }
    curl_multi_add_handle(transfers(), transfer);
}

Exchange::~Exchange()
{
    curl_multi_remove_handle(transfers(), transfer);
    curl_easy_cleanup(transfer);
}

using Url = std::unique_ptr<CURLU, decltype(&curl_url_cleanup)>;

std::string partOf(const Url& url, CURLUPart part)
{
    char* text = nullptr;
    if (curl_url_get(url.get(), part, &text, 0) != CURLUE_OK)
        return {};
    const std::string result = text;
    curl_free(text);
    return result;
}

void tellStatus(Exchange& exchange)
{
    if (exchange.status == 0 || std::exchange(exchange.toldStatus, true))
        return;
    if (exchange.request.onStatus)
        exchange.request.onStatus(exchange.status);
}

void tellProgress(Exchange& exchange)
{
    if (exchange.received.size() == exchange.toldBytes)
        return;
    exchange.toldBytes = exchange.received.size();
    curl_off_t total = 0;
    curl_easy_getinfo(exchange.transfer, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
    if (exchange.request.onProgress)
        exchange.request.onProgress(exchange.toldBytes, std::max<curl_off_t>(0, total));
}

void tellEnd(Exchange& exchange)
{
    const HttpRequest& request = exchange.request;
    if (exchange.result == CURLE_OK && exchange.status < 400) {
        if (request.onComplete)
            request.onComplete(std::move(exchange.received));
    } else if (request.onError) {
        request.onError(exchange.result == CURLE_OK ? "status " + std::to_string(exchange.status)
                                                    : curl_easy_strerror(exchange.result));
    }
}

}

HttpId sendHttp(HttpRequest request)
{
    static HttpId last = 0;
    exchanges().push_back(std::make_shared<Exchange>(++last, std::move(request)));
    return last;
}

void abandonHttp(HttpId id)
{
    const auto found = std::ranges::find(exchanges(), id, &Exchange::id);
    if (found == exchanges().end())
        return;
    const std::shared_ptr<Exchange> ended = *found; // goes after it has left the list
    ended->abandoned = true;
    exchanges().erase(found);
}

void stepHttp()
{
    if (exchanges().empty())
        return;
    int running = 0;
    curl_multi_perform(transfers(), &running);
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(transfers(), &left)) {
        Exchange* exchange = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &exchange);
        exchange->result = message->data.result;
        exchange->status = statusOf(exchange->transfer);
        exchange->ended = true;
    }

    // The callbacks may send and abandon.
    const auto snapshot = exchanges();
    for (const auto& exchange : snapshot) {
        if (!exchange->abandoned)
            tellStatus(*exchange);
        if (!exchange->abandoned)
            tellProgress(*exchange);
        if (!exchange->abandoned && exchange->ended) {
            std::erase(exchanges(), exchange);
            tellEnd(*exchange);
        }
    }
}

int httpWaiting()
{
    return static_cast<int>(exchanges().size());
}

void sendWaitingHttp()
{
    using Clock = std::chrono::steady_clock;
    const auto hasLeft = [](const std::shared_ptr<Exchange>& exchange) {
        return !exchange->request.body || exchange->given == exchange->request.body->size();
    };
    const auto end = Clock::now() + longestLeaving;
    int running = 1;
    while (running > 0 && !std::ranges::all_of(exchanges(), hasLeft) && Clock::now() < end) {
        curl_multi_poll(transfers(), nullptr, 0, leavingStep.count(), nullptr);
        curl_multi_perform(transfers(), &running);
    }
}

std::string resolveUrl(const std::string& base, const std::string& link)
{
    const Url url(curl_url(), curl_url_cleanup);
    curl_url_set(url.get(), CURLUPART_URL, base.c_str(), 0);
    if (curl_url_set(url.get(), CURLUPART_URL, link.c_str(), 0) != CURLUE_OK)
        return {};
    const std::string result = partOf(url, CURLUPART_URL);
    return result.starts_with("http://") || result.starts_with("https://") ? result : "";
}

bool isReadableOnItsWay(const std::string& address)
{
    const Url url(curl_url(), curl_url_cleanup);
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), CURLU_GUESS_SCHEME) != CURLUE_OK)
        return false; // nothing is ever sent there
    const std::string host = partOf(url, CURLUPART_HOST);
    in_addr number{};
    const bool isLoopback = inet_pton(AF_INET, host.c_str(), &number) == 1 && ntohl(number.s_addr) >> 24 == 127;
    return partOf(url, CURLUPART_SCHEME) != "https" && !isLoopback && strcasecmp(host.c_str(), "localhost") != 0
        && host != "[::1]";
}
