#include "core/Stage.h"

#include <cassert>

namespace {
Stage* theStage = nullptr;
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
