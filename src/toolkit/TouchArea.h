#pragma once

#include "engine/display/Quad.h"

#include <functional>

// Whether a finger has just tapped this part: it lifts where nothing else lies over the part. So a drag that has
// left it is no tap, nor one of the list that holds it, nor what a second finger does beneath a spinner.
bool isTap(const DisplayObject& part, const Touch& touch);
// Runs the action with each tap on the part.
void onTap(DisplayObject& part, std::function<void()> action);

// An unseen place that takes touches, from its upper left corner. Its size is in design units.
//
//     put(touchArea(200, 60, [] { ... }), -100, -30);
Ref<Quad> touchArea(double width, double height, std::function<void()> tapped = {});
