#pragma once

#include "engine/Object.h"

#include <functional>

// Holds back every touch while an effect plays or requests follow each other: on the screen, the bars,
// the spinner and all boxes. Whoever needs it has one as a member:
//
//     _shield.lay(*this);                                          // when the reply has come
//     clip->on("complete", [this] { _shield.lift(); refresh(); });
//
//     _shield.lay(*this, [this] { _isStopped = true; });           // a tap stops the quick seek
//
// It also goes with its owner. Lift it before a box asks the player something.
class TouchShield {
public:
    TouchShield() = default;
    TouchShield(const TouchShield&) = delete;
    TouchShield& operator=(const TouchShield&) = delete;
    ~TouchShield() { lift(); }

    // Fingers that are down now are let go, too. Where it lies already, only the function changes.
    void lay(Object& owner, std::function<void()> tapped = {});
    void lift();
    bool isLaid() const;
    // Taps the one that holds back every touch now. False: there is none.
    static bool tapTheTopmost();

private:
    class Surface;

    Ref<Surface> _surface;
};
