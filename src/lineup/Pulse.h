#pragma once

#include <vector>

class DisplayObject;

// A picture that fades in and out again, for as long as it lives:
//
//     pulse(*putImage("form_f1"), {.interval = 45, .first = 0.8, .steps = {{40, -0.02}, {20, 0.04}, {20, 0}}});
struct Pulse {
    struct Step {
        int ticks;
        double change; // of the opacity, with each tick
    };

    double interval; // milliseconds between two ticks
    double first; // opacity at the begin of each round
    std::vector<Step> steps; // of one round

    double opacityAt(int tick) const;
};

void pulse(DisplayObject& picture, Pulse pulse);
