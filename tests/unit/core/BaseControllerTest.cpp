#include "core/BaseController.h"

#include "core/AneDispatcher.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/EasyBug.h"
#include "core/GameConfig.h"
#include "core/GameEvent.h"
#include "engine/Clock.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"
#include "unit/LoopbackServer.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

namespace {

std::string refusalWith(const std::string& key)
{
    return R"({"protocol": {"result": {"status": 0, "msg": "No", "en_msg": ")" + key + R"("}, "cookie": "bad"}})";
}

std::string success(const std::string& data, const std::string& cookie = "")
{
    return R"({"protocol": {"result": {"status": "1"}, "cookie": ")" + cookie + R"("}, "data": )" + data + "}";
}

class RequestTest : public testing::Test {
protected:
    RequestTest()
    {
        changeSetting("server", server.address());
        gameConfig() = {};
    }
    ~RequestTest() override
    {
        changeSetting("server", "http://127.0.0.1:8001");
        gameConfig() = {};
    }

    // Sends a command whose outcomes are all written down among what the stage shows.
    void send(const std::string& command, const Value& params = {})
    {
        const Ref<BaseController> controller = make<BaseController>();
        const auto note = [this](const Value& data) { stage.notes += "result " + toJson(data) + "; "; };
        controller->call(command, note, params);
        controller->callback = [this](const Value&) { stage.notes += "callback; "; };
        controller->failed = [this] { stage.notes += "failed; "; };
        for (const auto type : {GameEvent::Complete, GameEvent::Error, GameEvent::ConnectionError})
            controller->on(type, [this, type] { stage.notes += std::string(type) + "; "; });
    }
    bool isAsked()
    {
        return runUntil(stepHttp, [&] {
            const auto body = server.heard().find("\r\n\r\n");
            return body != std::string::npos && parseJson(server.heard().substr(body + 4));
        });
    }
    void answer(const std::string& body)
    {
        request = server.heard();
        server.say("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n"
            + body);
        EXPECT_TRUE(runUntil(stepHttp, [] { return httpWaiting() == 0; }));
        server.hangUp();
    }
    std::string ask(const std::string& command, const std::string& reply)
    {
        stage.notes.clear();
        send(command);
        EXPECT_TRUE(isAsked());
        answer(reply);
        return stage.notes;
    }
    std::string address() const { return request.substr(5, request.find(" HTTP") - 5); }

    LoopbackServer server;
    QuietStage stage;
    std::string request;
};

}

TEST_F(RequestTest, sendsBareJsonWithTheCommonFieldsAndTheLastGoodCookie)
{
    const Value params = Value::object({{"id", "7"}, {"verify", 99}});
    send("barrier/start", params);
    ASSERT_TRUE(isAsked());
    answer(success(R"({"verify": 12, "show_tv": {"5": "a", "7": "b"}})", "a b#\\n/="));
    EXPECT_EQ(address(), "/index.php/barrier/start?cookie=");
    const Value sent = *parseJson(request.substr(request.find("\r\n\r\n") + 4));
    EXPECT_EQ(toJson(sent),
        R"({"id":"7","verify":0,"serversName":null,"tv_index":-1,)"
        R"("packgeName":"com.velmora.client","imei":")"
            + deviceId() + R"(","mac":null})");

    stage.connectPath = "s1";
    ask("barrier/start", refusalWith("none"));
    EXPECT_EQ(address(), "/index.php/barrier/start?cookie=a%20b%23%0A/=");
    EXPECT_NE(request.find(R"("verify":12)"), std::string::npos);
    EXPECT_NE(request.find(R"("tv_index":7)"), std::string::npos);
    EXPECT_NE(request.find(R"("serversName":"s1")"), std::string::npos);

    ask("init", success(R"({"verify": 0, "show_tv": {"6": "c"}})"));
    EXPECT_TRUE(address().ends_with("?cookie=a%20b%23%0A/="));
    EXPECT_EQ(stage.verify, 12);
    EXPECT_EQ(stage.TV_index, 7);
    ask("init", success(R"({"show_tv": []})")); // what came before still waits for its turn
    EXPECT_EQ(stage.TV_list.size(), 1u);
}

TEST_F(RequestTest, endsEachRequestInOrder)
{
    EXPECT_EQ(ask("card/lottery", success(R"({"gem":3})")),
        "spinner; result {\"gem\":3}; no spinner; callback; gameevent_conmplete; ");
    EXPECT_EQ(ask("init", success("[]")), "result []; callback; gameevent_conmplete; ");
    EXPECT_EQ(ask("init", refusalWith("gem_error")), "gameevent_error; failed; ");

    const QuietMainScreen mainScreen;
    const std::pair<const char*, const char*> boxes[] = {
        {"", "box 1 No; "},
        {"gem_error", "box 5 No; "},
        {"family", "family box No; "},
        {"family_full", "family box No; "},
        {"familyfull", "box 1 No; "},
        {"no_family", "box 1 No; "},
    };
    for (const auto& [key, box] : boxes)
        EXPECT_EQ(ask("card/lottery", refusalWith(key)),
            "spinner; " + std::string(box) + "no spinner; gameevent_error; failed; ");
}

TEST_F(RequestTest, tellsOnceWhatAReplyHasChanged)
{
    const QuietMainScreen mainScreen;
    DataModel::userObject = make<UserObject>(Value::object({{"id", 9}}));
    const auto controller = make<BaseController>();
    controller->call("shop/buy", [](const Value& data) {
        BagUtil::put(data["bag_change"], RewardForm::List, BagUtil::putItemRecord);
        BagUtil::addScrollPieces(data["pieces"]);
        hub().dataChanged("roleScrollPathList");
    });
    ASSERT_TRUE(isAsked());
    answer(success(R"({"bag_change": [{"id": 1, "num": 2}, {"id": 2, "num": 1}], "pieces": [[5, 1]]})"));
    EXPECT_EQ(mainScreen.notes, "changed roleScrollPathList; changed roleItemList; ");
    DataModel::reset();
    DataModel::userObject = nullptr;
}

TEST_F(RequestTest, givesUpAfterHalfAMinuteAndIgnoresWhatComesLater)
{
    send("card/lottery");
    ASSERT_TRUE(isAsked());
    advanceClock(29.9);
    stepTimers();
    EXPECT_EQ(stage.notes, "spinner; ");
    advanceClock(0.2);
    stepTimers();
    EXPECT_EQ(httpWaiting(), 0);
    answer(success(R"({"verify": 77})", "late"));
    EXPECT_EQ(stage.notes, "spinner; gameevent_connection_error; no spinner; failed; ");
    EXPECT_NE(stage.verify, 77);
    ask("card/lottery", success("{}"));
    EXPECT_EQ(address().find("late"), std::string::npos);
}

TEST_F(RequestTest, leavesAReplyThatNobodyUnderstandsToTheTimeOut)
{
    for (const char* reply : {"<html>", "[]", "{}", R"({"protocol": {"result": {"status": 1}}})"}) {
        EXPECT_EQ(ask("card/lottery", reply), "spinner; ");
        advanceClock(31);
        stepTimers();
        EXPECT_EQ(stage.notes, "spinner; gameevent_connection_error; no spinner; failed; ");
    }
}

TEST_F(RequestTest, tellsThePlayerWhenTheConnectionIsLost)
{
    send("card/lottery");
    ASSERT_TRUE(isAsked());
    server.hangUp();
    ASSERT_TRUE(runUntil(stepHttp, [] { return httpWaiting() == 0; }));
    EXPECT_EQ(stage.notes, "spinner; box 1 Network connection error; gameevent_connection_error; no spinner; failed; ");
}

TEST_F(RequestTest, appliesNothingAfterASignOutButTakesItsSpinnerAway)
{
    send("card/lottery");
    ASSERT_TRUE(isAsked());
    stage.restartApp();
    answer(success(R"({"verify": 78})", "earlier"));
    EXPECT_EQ(stage.notes, "spinner; no spinner; ");
    EXPECT_NE(stage.verify, 78);
}

TEST_F(RequestTest, showsDevelopersEverythingButSecrets)
{
    std::string seen;
    const auto note = [&](const std::vector<Value>& message) {
        for (const Value& part : message)
            seen += toJson(part) + ' ';
    };
    EasyBug::setFunc({{EasyBug::Level::Data, note}});
    send("sns/login_oumei", Value::object({{"id", "player7"}, {"pw", "hush"}}));
    ASSERT_TRUE(isAsked());
    answer(success(R"({"accounts": [{"id": "shown", "pw": "hush", "token": "hush"}],
                         "accountList": "{\"player7\": {\"pw\": \"hush\"}}"})",
        "hush"));
    send("pay/checkReceiptTwo", Value::object({{"data", "hush"}, {"sign", "hush"}}));
    ASSERT_TRUE(isAsked());
    answer(refusalWith("hm"));
    EasyBug::setFunc({{EasyBug::Level::Data, {}}});
    EXPECT_NE(seen.find("player7"), std::string::npos);
    EXPECT_NE(seen.find("shown"), std::string::npos);
    EXPECT_EQ(seen.find("hush"), std::string::npos) << seen;
}

TEST(DeviceId, isTheDevicesOwnOrOneThatIsKept)
{
    struct Device : AneDispatcher {
        std::string id;
        std::string GetDeviceId() override { return id; }
        std::string GetLocalMacAddress() override { return ""; }
    } device;
    const std::string kept = deviceId();
    EXPECT_EQ(kept.size(), 32u);
    removeFile(privatePath("nobackup/device.json")); // as where there is no room for it
    EXPECT_EQ(deviceId(), kept);
    aneDispatcher() = &device;
    for (const char* none : {"", "000000000000000"}) {
        device.id = none;
        EXPECT_EQ(deviceId(), kept);
    }
    device.id = "356938035643809";
    EXPECT_EQ(deviceId(), device.id);
    aneDispatcher() = nullptr;
}
