#include "hub/LoginController.h"

#include "core/DataModel.h"
#include "unit/core/CommandTest.h"

namespace {

using SignIn = CommandTest;

TEST_F(SignIn, TellsWhichAccountsTheDeviceHas)
{
    for (const auto way : {&LoginController::accountLogin, &LoginController::checkToken}) {
        DataModel::accountList = {};
        answer([&] { (make<LoginController>().get()->*way)({}, [](const Value&) {}, {}, {}); },
            R"({"result": 1, "accountList": "{\"7\": {\"id\": 7}}"})");
        EXPECT_EQ(toJson(DataModel::accountList), R"({"7":{"id":7}})");
    }
}

}
