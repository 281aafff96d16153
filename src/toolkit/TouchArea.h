#pragma once

#include "engine/display/Quad.h"

// An unseen place that takes touches, from its upper left corner. Its size is in design units.
//
//     put(touchArea(200, 60), -100, -30)->onTouch([](const Touch& touch) { ... });
Ref<Quad> touchArea(double width, double height);
