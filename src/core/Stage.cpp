#include "core/Stage.h"

#include <cassert>

namespace {
Stage* theStage = nullptr;
}

void Stage::addBoxUnlessOpen(const std::string& text, Box type, Action success)
{
    if (!hasBox)
        addMsgboxPanel(text, type, std::move(success));
}

void Stage::watchAgain(const Value& record)
{
    Value fight = record.copy();
    if (const Value result = record["result"]; !result.isNull())
        fight.set("result", Value::object({{"result", result["result"]}, {"isBoss", result["isBoss"]}}));
    addPlayer(fight);
}

Stage& stage()
{
    assert(theStage);
    return *theStage;
}

void setStage(Stage* stage)
{
    theStage = stage;
}
