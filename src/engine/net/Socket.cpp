#include "engine/net/Socket.h"

#include <algorithm>
#include <array>
#include <curl/curl.h>
#include <vector>

namespace {

constexpr std::size_t mostUntaken = 1u << 20; // what nobody takes is dropped beyond that
constexpr long secondsToConnect = 15; // then what waits is lost, and the next line tries anew

std::vector<Socket*>& openSockets()
{
    static auto& all = *new std::vector<Socket*>;
    return all;
}

}

// libcurl looks the host up and connects without blocking; the bare connection is then ours. It
// lasts as long as its transfer stays in the group.
struct Socket::Connection {
    Connection(const std::string& host, int port)
    {
        const bool isBareAddress = host.find(':') != host.npos && host.front() != '[';
        const std::string address = isBareAddress ? '[' + host + ']' : host;
        curl_easy_setopt(transfer, CURLOPT_URL, ("http://" + address).c_str());
        curl_easy_setopt(transfer, CURLOPT_PORT, static_cast<long>(port));
        curl_easy_setopt(transfer, CURLOPT_PROXY, "");
        curl_easy_setopt(transfer, CURLOPT_CONNECT_ONLY, 1L);
        curl_easy_setopt(transfer, CURLOPT_CONNECTTIMEOUT, secondsToConnect);
        curl_easy_setopt(transfer, CURLOPT_NOSIGNAL, 1L);
        curl_multi_add_handle(group, transfer);
    }
    ~Connection()
    {
        curl_multi_remove_handle(group, transfer);
        curl_easy_cleanup(transfer);
        curl_multi_cleanup(group);
    }

    CURLM* group = curl_multi_init();
    CURL* transfer = curl_easy_init();
};

void Socket::connect(const std::string& host, int port)
{
    close();
    if (disposed())
        return;
    _connection = new Connection(host, port);
    _state = State::Connecting;
    openSockets().push_back(this);
}

void Socket::close()
{
    std::erase(openSockets(), this);
    delete std::exchange(_connection, nullptr);
    _state = State::Closed;
    _leaving.clear();
}

void Socket::disposing()
{
    close();
    onConnected = onClosed = onData = {};
    onError = {};
}

bool Socket::write(std::string_view bytes)
{
    if (!isConnected() && !isConnecting())
        return false;
    _leaving += bytes;
    if (isConnected())
        flush();
    return true;
}

std::string Socket::take()
{
    return std::exchange(_arrived, {});
}

void Socket::step()
{
    if (isConnecting())
        finishConnecting();
    if (isConnected())
        flush();
    if (isConnected())
        receive();
}

void Socket::finishConnecting()
{
    int count = 0;
    curl_multi_perform(_connection->group, &count);
    const CURLMsg* message = curl_multi_info_read(_connection->group, &count);
    if (!message)
        return;
    if (const CURLcode result = message->data.result; result != CURLE_OK) {
        fail(curl_easy_strerror(result));
        return;
    }
    _state = State::Connected;
    if (const auto tell = onConnected)
        tell();
}

// A connection that broke shows when it is read.
void Socket::flush()
{
    std::size_t sent = 0;
    while (
        !_leaving.empty() && curl_easy_send(_connection->transfer, _leaving.data(), _leaving.size(), &sent) == CURLE_OK)
        _leaving.erase(0, sent);
}

void Socket::receive()
{
    if (_arrived.size() >= mostUntaken)
        _arrived.clear();
    const std::size_t before = _arrived.size();
    std::array<char, 16384> bytes;
    std::size_t count = 0;
    CURLcode result = CURLE_OK;
    do {
        result = curl_easy_recv(_connection->transfer, bytes.data(), bytes.size(), &count);
        if (result == CURLE_OK)
            _arrived.append(bytes.data(), count);
    } while (result == CURLE_OK && count > 0 && _arrived.size() < mostUntaken);

    if (const auto tell = onData; tell && _arrived.size() > before)
        tell();
    if (!isConnected()) // the listener may have left
        return;
    if (result == CURLE_OK && count == 0) {
        close();
        if (const auto tell = onClosed)
            tell();
    } else if (result != CURLE_OK && result != CURLE_AGAIN) {
        fail(curl_easy_strerror(result));
    }
}

void Socket::fail(const std::string& reason)
{
    close();
    if (const auto tell = onError)
        tell(reason);
}

void stepSockets()
{
    const auto sockets = openSockets();
    for (Socket* socket : sockets)
        if (std::ranges::count(openSockets(), socket) > 0)
            Ref<Socket>(socket)->step();
}
