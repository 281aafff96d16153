#pragma once

#include "toolkit/BaseSprite.h"

#include <vector>

// Buttons in two columns, which come from the sides when their screen appears, and leave there:
//
//     _menu.push_back(sliding(button, 0.01));                        // once it stands in its place
//     void showNotify() { slideMenu(_menu, Slide::In, [this] { send(DisplayEvent::Complete); }); }
//     void hideNotify() { slideMenu(_menu, Slide::Out, [this] { BasePanel::hideNotify(); }); }
struct SlidingButton {
    Ref<DisplayObject> button;
    Point home; // in pixels
    double delay; // seconds
};
SlidingButton sliding(const Ref<DisplayObject>& button, double delay);

enum class Slide { In, Out };

// `then` runs when the last button has arrived.
void slideMenu(const std::vector<SlidingButton>& menu, Slide way, Action then);
