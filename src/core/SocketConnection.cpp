#include "core/SocketConnection.h"

#include "core/DataModel.h"
#include "engine/Trace.h"
#include "engine/data/Amf3.h"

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
    if (host.truthy() && port.toInt() != 0 && !_socket->isConnected() && !_socket->isConnecting())
        _socket->connect(host.text(), port.toInt());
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

Value SocketConnection::readObj()
{
    const std::string bytes = _socket->take();
    std::string_view left = bytes;
    Value last;
    std::size_t used = 0;
    while (const auto object = left.empty() ? std::nullopt : readAmf3(left, used)) {
        last = *object;
        left.remove_prefix(used);
    }
    return last;
}

std::string SocketConnection::readBytes()
{
    return _socket->take();
}
