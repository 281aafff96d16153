#include "core/SocketConnection.h"

#include "core/DataModel.h"
#include "engine/Trace.h"
#include "engine/data/Amf3.h"
#include "engine/data/Json.h"

#include <utility>

namespace {

constexpr std::size_t LongestMessage = 4096;

// Nothing stands between two messages. What follows the last whole one is left in `bytes`.
std::vector<Value> takeMessages(std::string_view& bytes)
{
    std::vector<Value> messages;
    std::size_t used = 0;
    while (!bytes.empty()) {
        auto message = readAmf3(bytes, used);
        if (!message)
            message = readJson(bytes, used);
        if (!message)
            break;
        if (message->isObject()) // a part of one may read as a number or a text
            messages.push_back(std::move(*message));
        bytes.remove_prefix(used);
    }
    return messages;
}

}

SocketConnection& socketConnection()
{
    // Never destroyed: its reader may reach for objects that are gone at the program's end.
    static const auto& connection = *new Ref<SocketConnection>(make<SocketConnection>());
    return *connection;
}

void SocketConnection::build()
{
    _socket->onData = [this] { receive(); };
    _socket->onClosed = [] { trace("The chat server has closed the connection."); };
    _socket->onError = [](const std::string& reason) { trace("No connection to the chat server: " + reason); };
    reconnected();
}

void SocketConnection::reconnected()
{
    const Value host = DataModel::nationalwarConfig["ip"]["value"],
                port = DataModel::nationalwarConfig["port"]["value"];
    if (!host.truthy() || port.toInt() == 0 || _socket->isConnected() || _socket->isConnecting())
        return;
    _begun.clear(); // its rest was lost with the last connection
    _socket->connect(host.text(), port.toInt());
    ++_connections;
}

void SocketConnection::writeObj(const Value& obj)
{
    write(toAmf3(obj));
}

void SocketConnection::writeUTFBytes(std::string_view str)
{
    write(str);
}

void SocketConnection::write(std::string_view bytes)
{
    reconnected();
    if (_socket->write(bytes))
        ++_written;
    else
        trace("A chat message was lost: the chat has no address.");
}

void SocketConnection::receive()
{
    if (const auto read = _callback) {
        hasNewMsg = false;
        read();
    } else {
        DataModel::refreshNationalwarChatData();
    }
}

std::vector<Value> SocketConnection::readObj()
{
    const std::string news = _socket->take(), all = std::exchange(_begun, {}) + news;
    for (std::string_view left : {std::string_view(all), std::string_view(news)}) // what had begun may be damaged
        if (std::vector<Value> messages = takeMessages(left); !messages.empty()) {
            _begun = left;
            return messages;
        }
    if (all.size() <= LongestMessage)
        _begun = all;
    return {};
}
