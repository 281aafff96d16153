#include "activities/RechargePanel.h"
#include "core/DataModel.h"
#include "engine/Clock.h"
#include "engine/storage/LocalStore.h"
#include "hub/PayPalplatform.h"
#include "hub/PayURLLoader.h"
#include "unit/core/CommandTest.h"

namespace {

class Payments : public CommandTest {
protected:
    Payments() { DataModel::userObject = make<UserObject>(json(R"({"id": 2001})")); }
    ~Payments() override
    {
        DataModel::userObject = nullptr;
        DataModel::basic = DataModel::DoubleRecharge = {};
        changeSetting("receiptCheck", "");
    }
};

TEST_F(Payments, GoTheWayOfTheEdition)
{
    const struct {
        GameName edition;
        const char* path;
        bool isSecondWay;
    } cases[] = {
        {GameName::TELMARIS, "other", false},
        {GameName::KOVA, "paygoogle", false},
        {GameName::KOVA, "other", true},
    };
    for (const auto& [edition, path, isSecondWay] : cases) {
        gameConfig().gameName = edition;
        DataModel::basic = Value::object({{"PAY_PATH", Value::object({{"value", path}})}});
        payPalplatform().pay(json(R"({"taskId": "0"})"));
        EXPECT_FALSE(payPalplatform().order.ends_with("_m"));
        RechargeView::pay(json(R"({"pid": "card", "taskId": 3901})"));
        EXPECT_EQ(payPalplatform().order.ends_with("_m"), isSecondWay) << path;
    }
    EXPECT_EQ(httpWaiting(), 0);
}

TEST_F(Payments, AreLookedForUntilTheServerKnowsOfThem)
{
    payPalplatform().read(R"({"code": "0"})");
    stepTimers();
    EXPECT_EQ(httpWaiting(), 0);
    payPalplatform().read(R"({"code": "1"})");
    advanceClock(0.01);
    for (const double pause : {0, 20, 8, 60, 60}) {
        advanceClock(pause - 0.1);
        stepTimers();
        EXPECT_EQ(httpWaiting(), 0) << pause;
        answer(
            [] {
                advanceClock(0.1);
                stepTimers();
            },
            R"({"DoubleRecharge": [5]})");
        EXPECT_TRUE(wasSent("pay/checkReceipt")) << sent;
        EXPECT_EQ(toJson(std::exchange(DataModel::DoubleRecharge, {})), "[5]");
    }
    payPalplatform().read(R"({"code": "1"})");
    ++stage.session; // another player
    advanceClock(1000);
    stepTimers();
    EXPECT_EQ(httpWaiting(), 0);
}

TEST_F(Payments, AreForgottenWhenTheirReceiptIsGood)
{
    stage.connectPath = "s1";
    const auto left = [&](const std::string& address, const std::string& verdict) {
        changeSetting("receiptCheck", address);
        LocalStore("purchase").set({{"transactions", json(R"({"a": 1, "b": 2})")}});
        make<PayURLLoader>("a")->load("Lamp");
        if (httpWaiting() > 0) {
            const char* body = R"({"receipt":"TGFtcA==","server":"s1","role_id":2001})";
            EXPECT_TRUE(runUntil(stepHttp, [&] { return server.heard().ends_with(body); })) << server.heard();
            server.say("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(verdict.size())
                + "\r\n\r\n" + verdict);
            server.hangUp();
            if (verdict == "OK") {
                answer([] {}, "{}");
                EXPECT_TRUE(wasSent("pay/checkReceipt")) << sent;
            }
            EXPECT_TRUE(runUntil(stepHttp, [] { return httpWaiting() == 0; }));
        }
        return toJson(LocalStore("purchase")["transactions"]);
    };
    EXPECT_EQ(left(server.address(), "OK"), R"({"b":2})");
    EXPECT_EQ(left(server.address(), "OK then"), R"({"a":1,"b":2})");
    EXPECT_EQ(left("http://shop.example", ""), R"({"a":1,"b":2})"); // others could read the receipt
}

}
