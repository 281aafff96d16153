#include "activities/NoodleController.h"

#include "activities/ContinuousLoginPanel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

constexpr int EnergyGained = 10037; // text
constexpr int EnergyOfMeal = 50;

}

void NoodleController::initNoodle()
{
    call("noodle/getNoodleInfo", {});
}

void NoodleController::commitNoodle()
{
    call("noodle/getNoodle", [](const Value&) {
        stage().addMsgboxPanel(getText(EnergyGained, Value::object({{"point", EnergyOfMeal}})), Box::Ok);
    });
}

void NoodleController::continuLoginGetAward(int index)
{
    call("noodle/continueLogin", ContinuousLoginPanel::takeAward, Value::object({{"index", index}}));
}
