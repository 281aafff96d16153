#include "engine/net/Socket.h"
#include "unit/LoopbackServer.h"

#include <gtest/gtest.h>

TEST(Socket, carriesBytesBothWaysAndNoticesTheEnd)
{
    LoopbackServer server;
    const Ref<Socket> socket = make<Socket>();
    std::string notes;
    socket->onConnected = [&] { notes += "connected; "; };
    socket->onData = [&] { notes += socket->take() + "; "; };
    socket->onClosed = [&] { notes += "closed; "; };
    socket->onError = [&](const std::string&) { notes += "error; "; };

    socket->connect("127.0.0.1", server.port());
    EXPECT_TRUE(socket->write("hello ")); // waits until the connection stands
    EXPECT_TRUE(socket->isConnecting());
    ASSERT_TRUE(runUntil(stepSockets, [&] { return socket->isConnected(); }));
    EXPECT_TRUE(socket->write("again"));
    ASSERT_TRUE(runUntil(stepSockets, [&] { return server.heard() == "hello again"; }));
    server.say("world");
    ASSERT_TRUE(runUntil(stepSockets, [&] { return notes.ends_with("world; "); }));
    server.say("bye");
    server.hangUp();
    ASSERT_TRUE(runUntil(stepSockets, [&] { return !socket->isConnected(); }));
    EXPECT_EQ(notes, "connected; world; bye; closed; ");

    socket->connect("127.0.0.1", 1);
    ASSERT_TRUE(runUntil(stepSockets, [&] { return !socket->isConnecting(); }));
    EXPECT_EQ(notes, "connected; world; bye; closed; error; ");
}
