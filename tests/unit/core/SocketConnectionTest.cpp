#include "core/SocketConnection.h"

#include "core/DataModel.h"
#include "engine/data/Amf3.h"
#include "unit/LoopbackServer.h"

#include <gtest/gtest.h>

namespace {

Value message(int family, const Value& text)
{
    return Value::object({{"name", "Ren"}, {"family", family}, {"text", text}});
}

class ChatTest : public testing::Test {
protected:
    ChatTest()
    {
        DataModel::nationalwarConfig = Value::object(
            {{"ip", Value::object({{"value", "127.0.0.1"}})}, {"port", Value::object({{"value", server.port()}})}});
        DataModel::familyChatData = Value::list();
        DataModel::nationalChatData = Value::list();
        DataModel::familyObject = make<FamilyObject>(Value::object({{"id", 5}}));
    }
    ~ChatTest() override
    {
        socketConnection().leave();
        server.hangUp();
        stepSockets();
        DataModel::familyObject = nullptr;
        DataModel::nationalwarConfig = {};
    }

    // The first message opens the connection, and waits for it.
    void connect()
    {
        socketConnection().writeUTFBytes("!");
        ASSERT_TRUE(runUntil(stepSockets, [&] { return server.heard() == "!"; }));
    }
    void arrive(const std::string& bytes, const std::function<bool()>& condition)
    {
        server.say(bytes);
        EXPECT_TRUE(runUntil(stepSockets, condition)) << bytes;
    }

    LoopbackServer server;
};

}

TEST_F(ChatTest, takesCountryMessagesWhileNobodyReads)
{
    connect();
    const Value& chat = DataModel::nationalChatData;
    arrive(R"({"action": "world", "data": "hello"})", [&] { return chat.size() == 1; });
    EXPECT_EQ(chat[0]["data"].text(), "hello");
    for (const char* other : {R"({"action": "login"})", R"({"action": "world")", "\xff\xfe"}) {
        server.say(other);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        stepSockets();
    }
    EXPECT_EQ(chat.size(), 1u);

    // Lines may come together, or in parts.
    arrive(
        toAmf3(message(5, "guild")) + R"({"action": "world", "data": "1"}{"action": "world", "data": "2"}{"action":)",
        [&] { return chat.size() == 3; });
    EXPECT_EQ(DataModel::familyChatData.size(), 1u); // waits for the guild's chat
    arrive(R"("world")", [&] { return chat.size() == 3; }); // no line of its own
    arrive(R"(, "data": "3"})", [&] { return chat.size() == 4; });
    EXPECT_EQ(chat[3]["data"].text(), "3");

    DataModel::reset(); // the next player may be of the same country and guild
    EXPECT_EQ(chat.size() + DataModel::familyChatData.size(), 0u);
}

TEST_F(ChatTest, readsEachGuildMessageOfABurst)
{
    connect();
    std::vector<Value> read;
    socketConnection().hasNewMsg = true;
    socketConnection().setCallBack([&] {
        EXPECT_FALSE(socketConnection().hasNewMsg);
        read.push_back(DataModel::refreshFamilyChatData());
    });
    arrive(toAmf3(message(5, "first")) + toAmf3(message(5, "second")), [&] { return read.size() == 1; });
    EXPECT_EQ(read[0].size(), 2u);
    EXPECT_EQ(read[0][1]["text"].text(), "second");
    EXPECT_TRUE(socketConnection().hasNewMsg);

    arrive(toAmf3(message(6, "not ours")), [&] { return read.size() == 2; });
    arrive("\x0a\x0b", [&] { return read.size() == 3; });
    EXPECT_TRUE(read[1].isNull() && read[2].isNull());
    for (int i = 0; i < 20; ++i)
        arrive(toAmf3(message(5, "more")), [&] { return read.size() == 4u + static_cast<unsigned>(i); });
    EXPECT_EQ(DataModel::familyChatData.size(), 20u);
    EXPECT_EQ(DataModel::familyChatData[0]["text"].text(), "more");

    // Each letter is drawn, so nobody may send a whole book.
    arrive(toAmf3(message(5, std::string(150, 'a'))), [&] { return read.size() == 24; });
    EXPECT_EQ(DataModel::familyChatData[19]["text"].text(), std::string(100, 'a'));
    arrive(toAmf3(message(5, Value::list({std::string(150, 'b')}))), [&] { return read.size() == 25; });
    EXPECT_EQ(DataModel::familyChatData[19]["text"].text(), std::string(100, 'b'));

    socketConnection().writeObj(message(5, "ours"));
    EXPECT_TRUE(runUntil(stepSockets, [&] { return server.heard().ends_with(toAmf3(message(5, "ours"))); }));

    // The server hangs up in the middle of a line. The first one on the next connection is no part of it.
    const std::string line = toAmf3(message(5, "cut"));
    arrive(line.substr(0, line.size() - 3), [&] { return read.size() == 26; });
    server.hangUp();
    stepSockets();
    connect();
    arrive(toAmf3(message(5, "whole")), [&] { return read.size() == 27; });
    EXPECT_EQ(DataModel::familyChatData[19]["text"].text(), "whole");
}
