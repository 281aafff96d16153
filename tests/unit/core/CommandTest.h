#pragma once

#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "engine/net/Http.h"
#include "engine/platform/Settings.h"
#include "unit/Json.h"
#include "unit/LoopbackServer.h"
#include "unit/core/QuietStage.h"

#include <functional>
#include <gtest/gtest.h>

// What the replies to a controller's commands do, in the words of the test:
//
//     answer([] { make<CombinedcardController>()->saveGroup(data); }, R"({"result": {"id": 5}})");
class CommandTest : public testing::Test {
protected:
    CommandTest()
    {
        changeSetting("server", server.address());
        gameConfig() = {};
    }
    ~CommandTest() override
    {
        changeSetting("server", "http://127.0.0.1:8001");
        gameConfig() = {};
    }

    void answer(const std::function<void()>& send, const std::string& data)
    {
        stage.notes.clear();
        screen.notes.clear();
        send();
        ASSERT_TRUE(runUntil(stepHttp, [&] {
            const auto body = server.heard().find("\r\n\r\n");
            return body != std::string::npos && parseJson(server.heard().substr(body + 4));
        }));
        const std::string body = R"({"protocol": {"result": {"status": 1}, "cookie": ""}, "data": )" + data + "}";
        sent = server.heard();
        server.say("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n"
            + body);
        ASSERT_TRUE(runUntil(stepHttp, [] { return httpWaiting() == 0; }));
        server.hangUp();
    }

    bool wasSent(const std::string& command) const { return sent.starts_with("POST /index.php/" + command + '?'); }

    LoopbackServer server;
    std::string sent; // the last request
    QuietStage stage;
    QuietMainScreen screen;
};

// The same for a player who owns nothing yet.
class PlayersCommandTest : public CommandTest {
protected:
    PlayersCommandTest()
    {
        DataModel::reset();
        DataModel::userObject = make<UserObject>();
        DataModel::gameUserObject = make<GameUserObject>();
    }
    ~PlayersCommandTest() override
    {
        DataModel::reset();
        DataModel::userObject = nullptr;
        DataModel::gameUserObject = nullptr;
    }
};
