#pragma once

#include "toolkit/BaseSprite.h"

class MovieClip;

// The small dog on the main screen. It trots on the spot, with a badge while an event has something to fetch.
// Touched, it sits down and shows the ways to gifts, lucky boxes, events and the card book; touched again, it
// trots on.
class DogActiveSprite : public BaseSprite {
protected:
    void build() override;

private:
    void walk();
    void sit();
    void showButtons();
    Ref<MovieClip> showClip(const std::string& name, double framesPerSecond, Action touched);
};
