#pragma once

#include "engine/Geometry.h"

#include <string_view>

class ParticleSystem;
class Tween;

// Sends the emitter of a running particle system to a place in its parent, so that it draws a trail.
// The system takes another scale on the way.
Tween& travel(
    ParticleSystem& particles, double seconds, Point end, double scale, std::string_view transition = "linear");
