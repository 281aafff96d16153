#include "social/ChatRoom.h"

#include "core/DataModel.h"
#include "core/SocketConnection.h"
#include "engine/Clock.h"
#include "engine/Worker.h"
#include "engine/data/Json.h"
#include "engine/net/Socket.h"
#include "engine/platform/Settings.h"
#include "social/NationalChatPanel.h"
#include "social/familyChatPanel.h"
#include "toolkit/GameAssetManager.h"
#include "unit/LoopbackServer.h"
#include "unit/core/QuietStage.h"
#include "unit/engine/Canvas.h"

#include <gtest/gtest.h>

namespace {

// A row whose text is as high as its record says.
class Line : public ChatView {
public:
    using ChatView::ChatView;

protected:
    void build() override
    {
        ChatView::build();
        offsetY = config.toNumber();
    }
};

TEST(ChatRoom, LongLinesPushThoseBelowThemDown)
{
    const auto lines = make<ChatChooser>(rowsOf<Line>());
    const double first = 20, pitch = 40;
    // The second filling starts from the rows' own places again.
    for (int time = 0; time < 2; ++time) {
        lines->setData({Value(25), Value(0.1), Value(50), Value(1)});
        lines->resetAllTarget();
        const double expected[] = {first, first + pitch + 25, first + 2 * pitch + 25.1, first + 3 * pitch + 75.1};
        for (int i = 0; i < 4; ++i)
            EXPECT_DOUBLE_EQ(lines->viewList[i]->y(), expected[i] * design().scale) << i;
    }
}

// With the art that every screen has.
class ChatOfAPlayer : public testing::Test {
protected:
    ChatOfAPlayer()
    {
        changeSetting("pack", PACK);
        art = std::make_unique<GameAssetManager>(1);
        art->enqueueFnt("font");
        art->loadQueue();
        while (workerIsBusy())
            stepWorker();
        art->loadFont();
        DataModel::userObject = make<UserObject>();
        DataModel::userObject->name = "Ren";
    }
    ~ChatOfAPlayer() override
    {
        changeSetting("pack", "");
        DataModel::reset();
        DataModel::userObject = nullptr;
    }

    std::unique_ptr<GameAssetManager> art;
    QuietStage stage;
};

// Draws a line of which nothing but the speaker has come, and answers its colour.
template <class Row>
std::uint32_t colourOfSpeaker(const char* name)
{
    Canvas canvas;
    make<Row>(0, Value::object({{"name", name}}))->childAt(0)->draw(canvas, {}, 1);
    return canvas.corners.at(0).colour;
}

TEST_F(ChatOfAPlayer, ShowsHisNameInRed)
{
    const std::uint32_t red = premultiplied(0xff0000, 1);
    EXPECT_EQ(colourOfSpeaker<familyChatView>("Ren"), red);
    EXPECT_NE(colourOfSpeaker<familyChatView>("Moth"), red);
    EXPECT_EQ(colourOfSpeaker<NationalChatView>("Ren"), red);
    EXPECT_NE(colourOfSpeaker<NationalChatView>("Moth"), red);
}

// His country may change, and lines may come after a sign-out.
TEST_F(ChatOfAPlayer, KeepsTheLinesOfOneCountry)
{
    const auto linesIn = [](int country) {
        DataModel::roleState.set("countryId", country);
        make<NationalChatPanel>();
        return DataModel::nationalChatData.size();
    };
    linesIn(10001);
    DataModel::nationalChatData.push(Value::object({{"data", "hello"}}));
    EXPECT_EQ(linesIn(10001), 1u);
    EXPECT_EQ(linesIn(10002), 0u);
}

// The server may have hung up on him, and does so again. He need not speak to hear the others, though it talks only to
// those who have told it who they are. If he does speak, his line opens the new connection.
TEST_F(ChatOfAPlayer, ListensAsLongAsHeIsThere)
{
    socketConnection(); // without an address it opens no connection yet
    LoopbackServer server;
    DataModel::nationalwarConfig = Value::object(
        {{"ip", Value::object({{"value", "127.0.0.1"}})}, {"port", Value::object({{"value", server.port()}})}});
    const auto chat = make<NationalChatPanel>();
    const auto step = [] {
        stepSockets();
        advanceClock(StepTime);
        stepTimers();
    };
    for (const auto& [line, speaks] : {std::pair("hello", false), {"hello again", false}, {"there you are", true}}) {
        if (speaks)
            socketConnection().writeUTFBytes("I am back");
        EXPECT_TRUE(runUntil(step, [&] {
            if (server.heard().find("login") != std::string::npos)
                server.say(toJson(Value::object({{"action", "world"}, {"data", line}})));
            return DataModel::nationalChatData[DataModel::nationalChatData.size() - 1]["data"].same(line);
        })) << line;
        server.hangUp();
        stepSockets();
    }
    DataModel::nationalwarConfig = {};
}

}
