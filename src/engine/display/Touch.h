#pragma once

#include "engine/Geometry.h"

class DisplayObject;

enum class TouchPhase {
    Began,
    Moved,
    Ended,
    Cancelled, // the receiver left the stage, or the system took the finger away
};

// One finger on its way. Who hears it is fixed when it begins: the object under the finger, then
// each of its ancestors, and all later phases go to them, wherever the finger is.
struct Touch {
    int finger = 0;
    TouchPhase phase = TouchPhase::Began;
    Point position; // stage pixels
    Point previous; // where it was at the phase before
    Point start;
    double time = 0; // seconds of the application's clock
    DisplayObject* target = nullptr; // the object that was touched first; null once it is gone

    bool began() const { return phase == TouchPhase::Began; }
    bool moved() const { return phase == TouchPhase::Moved; }
    bool ended() const { return phase == TouchPhase::Ended; }
    bool cancelled() const { return phase == TouchPhase::Cancelled; }
};
