#pragma once

#include "engine/data/Value.h"
#include "engine/net/Socket.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// The line to the chat server, shared by the guild's chat and that of the country war. It is opened
// with the main screen and stays open for the whole run. Where the server has hung up, a chat on show and a
// message open a new one; the message waits until it stands.
class SocketConnection : public Object {
public:
    bool hasNewMsg = false; // of the guild

    // Who reads what arrives. Without a reader it waits in the lists of both chats.
    void setCallBack(std::function<void()> callback = {}) { _callback = std::move(callback); }
    void leave() { setCallBack(); }

    void writeObj(const Value& obj); // guild chat
    void writeUTFBytes(std::string_view str); // country chat
    void reconnected(); // connects, unless it is connected or has no address
    int connections() const { return _connections; } // so far; a new one knows nobody yet

    // The messages that have arrived, of either chat. One that has come in part waits for the rest.
    std::vector<Value> readObj();

    bool isConnecting() const { return _socket->isConnecting(); }
    int written() const { return _written; } // messages that have left, for tests

protected:
    void build() override;

private:
    void write(std::string_view bytes);
    void receive();

    Ref<Socket> _socket = make<Socket>();
    std::function<void()> _callback;
    std::string _begun; // of a message
    int _connections = 0, _written = 0;
};

SocketConnection& socketConnection();
