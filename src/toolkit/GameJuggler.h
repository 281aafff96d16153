#pragma once

#include "engine/data/Value.h"

#include <functional>
#include <string>

class DisplayObject;

// Ready-made movements: each call starts one on the shared scheduler, from where the object is then.
// Times are in seconds, angles in degrees.
//
// When a movement ends, it first stops all other tweens of its object, then calls back. It never
// calls back once the object is disposed, so a callback may use a plain pointer to it.
//
// Opacity ends at 0.99 at most, and at 0 when none is given: the object then fades out on its way.
class GameJuggler {
public:
    using Action = std::function<void()>;

    // Transitions beside the engine's own. The last three end where they began.
    static constexpr const char* AVERAGE = "EASE_AVERAGE"; // even speed
    static constexpr const char* FRONT_RETURN = "EASE_FRONT_RETURN"; // there by half time, and back
    static constexpr const char* BACK_RETURN = "EASE_BACK_RETURN"; // the same the other way
    static constexpr const char* SP = "EASE_SP"; // far beyond, rests there, and back
    static void addEaseFunc(); // makes them known; called once at the start

    // --- The battle speed shortens these.
    static void delay(Object* owner, double time, Action callback);
    static void changeAlpha(DisplayObject* obj, double time, double alphaValue, Action callback = {},
        const std::string& type = "easeInOut");
    // The delay is not shortened.
    static void move(DisplayObject* obj, double time, double x, double y, double alphaValue = 0, Action callback = {},
        const std::string& type = "easeInOut", double delay = 0);
    static void zoom(DisplayObject* obj, double time, double scaleX, double scaleY, double alphaValue = 0,
        Action callback = {}, const std::string& type = "easeInOut");
    // Turns the object upright unless `deg` says otherwise.
    static void zoomMove(DisplayObject* obj, double time, double scaleX, double scaleY, double x, double y,
        double alphaValue = 0, Action callback = {}, const std::string& type = "easeInOut", double deg = 0);
    // Rattles: `count` swings to either side, `time` each, then upright.
    static void shock(DisplayObject* obj, int count, double deg, double time, Action callback = {},
        const std::string& type = "easeInOut");
    // Spins: `count` turns, `time` each, then upright. 360 degrees are a full turn.
    static void round(DisplayObject* obj, int count, double deg, double time, Action callback = {},
        const std::string& type = "easeInOut");
    // Shakes the screen: `count` jumps from its place and back, `time` each. `para` holds the range
    // of a jump, "randQuake" [low, high], and its factors "waveQuakeX" and "waveQuakeY". One shake at
    // a time: another one is ignored and never calls back.
    static void quake(DisplayObject* obj, int count, const Value& para, double time, Action callback = {},
        const std::string& type = "easeInOut");
    // Puts the shaken object back; its callback does not run. With an object, only when it is this one.
    static void stopQuake(const DisplayObject* obj = nullptr);
    static bool isQuakeing();

    // --- The battle speed does not touch these.
    static void normalZoom(DisplayObject* obj, double time, double scaleX, double scaleY, double alphaValue = 0,
        Action callback = {}, const std::string& type = "easeInOut");
    // Back and forth, `time` each way, until the object's tweens are removed from the scheduler.
    static void zoomAimation(
        DisplayObject* obj, double scaleX, double scaleY, double time, const std::string& type = "easeInOut");
    static void PointZoom(DisplayObject* obj, double time, double scaleX, double scaleY, double alphaValue = 0,
        const std::string& type = "easeInOut");
    static void loopMove(DisplayObject* obj, double time, double x, double y, double alphaValue = 0);
};
