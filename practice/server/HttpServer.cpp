#include "HttpServer.h"

#include "Clock.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <optional>
#include <system_error>
#include <utility>
#include <vector>

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

constexpr std::size_t mostHeadBytes = 64 * 1024;
constexpr std::size_t mostBodyBytes = 4 * 1024 * 1024;
constexpr std::size_t mostConnections = 64;

[[noreturn]] void fail(const char* what)
{
    throw std::system_error(errno, std::generic_category(), what);
}

// What stands before the body of a request.
struct Head {
    HttpRequest request;
    std::size_t bodyBytes = 0;
    bool asksFirst = false; // "Expect: 100-continue"
    bool closes = false;
};

// The value of a header line, in small letters; empty when there is none.
std::string header(std::string_view head, std::string_view name)
{
    std::string small(head);
    std::transform(
        small.begin(), small.end(), small.begin(), [](unsigned char letter) { return std::tolower(letter); });
    const std::size_t line = small.find("\r\n" + std::string(name) + ":");
    if (line == std::string::npos)
        return "";
    const std::size_t begin = small.find_first_not_of(" \t", line + name.size() + 3);
    return small.substr(begin, small.find("\r\n", begin) - begin);
}

std::optional<Head> readHead(std::string_view text)
{
    Head head;
    const std::string_view line = text.substr(0, text.find("\r\n"));
    const std::size_t afterMethod = line.find(' ');
    const std::size_t afterAddress = line.rfind(' ');
    if (afterMethod == std::string_view::npos || afterAddress <= afterMethod
        || !line.substr(afterAddress + 1).starts_with("HTTP/1."))
        return std::nullopt;
    head.request.method = line.substr(0, afterMethod);
    const std::string_view address = line.substr(afterMethod + 1, afterAddress - afterMethod - 1);
    const std::size_t mark = address.find('?');
    head.request.path = address.substr(0, mark);
    if (mark != std::string_view::npos)
        head.request.query = address.substr(mark + 1);

    const std::string length = header(text, "content-length");
    const auto [end, error] = std::from_chars(length.data(), length.data() + length.size(), head.bodyBytes);
    if (!length.empty() && (error != std::errc() || end != length.data() + length.size()))
        return std::nullopt;
    if (head.bodyBytes > mostBodyBytes || !header(text, "transfer-encoding").empty())
        return std::nullopt;
    head.asksFirst = header(text, "expect") == "100-continue";
    head.closes = header(text, "connection") == "close" || line.ends_with("HTTP/1.0");
    return head;
}

std::string written(const HttpReply& reply)
{
    const char* meaning = reply.status == 200 ? "OK" : reply.status == 404 ? "Not Found" : "Bad Request";
    return "HTTP/1.1 " + std::to_string(reply.status) + " " + meaning + "\r\nContent-Type: " + reply.type
        + "\r\nContent-Length: " + std::to_string(reply.body.size()) + "\r\n\r\n" + reply.body;
}

bool standardInputIsPipe()
{
    struct stat input { };
    return fstat(STDIN_FILENO, &input) == 0 && S_ISFIFO(input.st_mode);
}

}

HttpServer::HttpServer(int port)
{
    _listening = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    if (_listening < 0)
        fail("socket");
    const int yes = 1;
    setsockopt(_listening, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);

    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    socklen_t size = sizeof address;
    if (bind(_listening, reinterpret_cast<sockaddr*>(&address), size) < 0 || listen(_listening, SOMAXCONN) < 0
        || getsockname(_listening, reinterpret_cast<sockaddr*>(&address), &size) < 0)
        fail("listening");
    _port = ntohs(address.sin_port);
}

HttpServer::~HttpServer()
{
    for (const auto& [socket, connection] : _connections)
        close(socket);
    close(_listening);
}

void HttpServer::serve(const Answer& answer)
{
    const int input = standardInputIsPipe() ? STDIN_FILENO : -1;
    for (;;) {
        std::vector<pollfd> watched{{_listening, POLLIN, 0}, {input, 0, 0}};
        for (auto& [socket, connection] : _connections) {
            takeNextLine(connection);
            watched.push_back({socket,
                static_cast<short>(!connection.reply.empty() && connection.due <= exactTime() ? POLLOUT : POLLIN), 0});
        }
        if (poll(watched.data(), watched.size(), millisecondsToNextReply()) < 0 && errno != EINTR)
            fail("poll");

        if (watched[1].revents)
            return;
        for (std::size_t i = 2; i < watched.size(); ++i) {
            const int socket = watched[i].fd;
            Connection& connection = _connections[socket];
            const bool goesOn = (!(watched[i].revents & ~POLLOUT) || receive(socket, connection))
                && answerNext(connection, answer) && send(socket, connection);
            if (!goesOn) {
                close(socket);
                _connections.erase(socket);
            }
        }
        if (watched[0].revents)
            welcome();
    }
}

void HttpServer::release()
{
    for (auto& [socket, connection] : _connections)
        connection.due = 0;
}

double HttpServer::dueOfLine(const Connection& connection)
{
    return connection.lines.empty() ? HttpReply::Held : connection.lines.front().due.value_or(HttpReply::Held);
}

void HttpServer::takeNextLine(Connection& connection)
{
    if (!connection.reply.empty() || dueOfLine(connection) > exactTime())
        return;
    connection.reply = connection.lines.front().text;
    connection.due = 0;
    connection.lines.pop_front();
}

void HttpServer::welcome()
{
    const int socket = accept4(_listening, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK), yes = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes); // a short line leaves at once
    if (socket >= 0 && _connections.size() >= mostConnections)
        close(socket);
    else if (socket >= 0)
        _connections[socket] = {};
}

void HttpServer::tellChat(const std::string& line, double secondsLate)
{
    for (auto& [socket, connection] : _connections)
        if (connection.isChat)
            connection.lines.push_back({line, secondsLate, std::nullopt});
    if (!timeStands())
        countFromNow();
}

void HttpServer::countFromNow()
{
    for (auto& [socket, connection] : _connections)
        for (Line& line : connection.lines)
            if (!line.due)
                line.due = exactTime() + line.secondsLate;
}

int HttpServer::chatLinesDue() const
{
    return static_cast<int>(std::ranges::count_if(_connections, [](const auto& entry) {
        return entry.second.isChat && (!entry.second.reply.empty() || dueOfLine(entry.second) <= exactTime());
    }));
}

bool HttpServer::isChatWaiting() const
{
    return std::ranges::any_of(_connections, [](const auto& entry) { return !entry.second.lines.empty(); });
}

int HttpServer::heldReplies() const
{
    return static_cast<int>(std::ranges::count_if(
        _connections, [](const auto& entry) { return !entry.second.reply.empty() && entry.second.due > exactTime(); }));
}

int HttpServer::millisecondsToNextReply() const
{
    if (timeStands())
        return -1;
    double next = HttpReply::Held;
    for (const auto& [socket, connection] : _connections) {
        if (!connection.reply.empty())
            next = std::min(next, connection.due);
        next = std::min(next, dueOfLine(connection));
    }
    return next == HttpReply::Held ? -1 : static_cast<int>(std::ceil(std::clamp((next - exactTime()) * 1000, 0., 1e6)));
}

bool HttpServer::receive(int socket, Connection& connection)
{
    char bytes[16 * 1024];
    const ssize_t count = recv(socket, bytes, sizeof bytes, 0);
    if (count > 0)
        connection.received.append(bytes, static_cast<std::size_t>(count));
    const bool tooMuch = connection.received.size() > mostHeadBytes + mostBodyBytes;
    return !tooMuch && (count > 0 || (count < 0 && (errno == EAGAIN || errno == EINTR)));
}

// Works on the next request, if it is there whole and the last one has its reply.
bool HttpServer::answerNext(Connection& connection, const Answer& answer) const
{
    connection.isChat |= !connection.received.empty() && !std::isupper(connection.received.front());
    if (connection.isChat) {
        if (const std::string line = std::exchange(connection.received, {}); !line.empty())
            onChat(line);
        return true;
    }
    if (!connection.reply.empty())
        return true;
    const std::size_t headBytes = connection.received.find("\r\n\r\n");
    if (headBytes == std::string::npos)
        return connection.received.size() <= mostHeadBytes;

    std::optional<Head> head = readHead(std::string_view(connection.received).substr(0, headBytes + 2));
    if (!head) {
        connection.reply = written({.status = 400});
        connection.closing = true;
        return true;
    }
    if (connection.received.size() < headBytes + 4 + head->bodyBytes) {
        if (head->asksFirst && !std::exchange(connection.invited, true))
            connection.reply = "HTTP/1.1 100 Continue\r\n\r\n";
        return true;
    }

    head->request.body = connection.received.substr(headBytes + 4, head->bodyBytes);
    connection.received.erase(0, headBytes + 4 + head->bodyBytes);
    connection.invited = false;
    const HttpReply reply = answer(head->request);
    connection.reply = written(reply);
    connection.due = reply.secondsLate > 0 ? exactTime() + reply.secondsLate : 0;
    connection.closing = head->closes;
    return !reply.dropped;
}

bool HttpServer::send(int socket, Connection& connection)
{
    if (connection.reply.empty() || connection.due > exactTime())
        return true;
    const ssize_t count = ::send(socket, connection.reply.data(), connection.reply.size(), MSG_NOSIGNAL);
    if (count < 0)
        return errno == EAGAIN || errno == EINTR;
    connection.reply.erase(0, static_cast<std::size_t>(count));
    return !connection.reply.empty() || !connection.closing;
}
