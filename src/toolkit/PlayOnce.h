#pragma once

#include "engine/Geometry.h"

#include <functional>
#include <string>

class Container;

// Plays a clip once, over what `parent` holds; its place is in pixels. The clip is gone before `then` runs.
// With its parent it goes without a word.
void playOnce(Container& parent, const std::string& name, double framesPerSecond, Point place,
    std::function<void()> then, double scale = 1);
