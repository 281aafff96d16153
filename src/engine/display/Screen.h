#pragma once

#include "engine/display/Container.h"

#include <memory>
#include <vector>

// The root of the display tree. Hands out touches and frame events.
class Screen : public Container {
public:
    Screen(int width, int height);

    int stageWidth() const { return _width; }
    int stageHeight() const { return _height; }
    void resize(int width, int height); // sends "resize"

    // Fingers, as the platform reports them. A finger on nothing is heard by the screen alone.
    void fingerDown(int finger, Point position, double time);
    void fingerMoved(int finger, Point position, double time);
    bool fingerUp(int finger, Point position, double time); // whether it had touched anything, if only the screen
    void cancelTouches();
    // A double tap is one tap: where its first half has closed or opened something, the second was meant for what
    // lay there before, and nobody hears it.
    DisplayObject* hitTest(Point place) override;

    void step(); // sends "enterFrame" to everything on the stage that listens for it
    void paint(Painter& painter);

    // Called by the tree when something has left the stage: what a finger still holds of it hears
    // that the touch is cancelled.
    void releaseRemoved();
    // From now on each step asks this object whether it is on the stage.
    static void hearFrames(DisplayObject& object);

private:
    struct Finger; // the touch and its chain of receivers, fixed when it begins
    // What a finger taps. It stays the same when its screen is drawn anew.
    struct Part {
        Weak<Container> parent;
        std::vector<std::string> pictures;
        bool operator==(const Part& other) const;
    };

    Part partAt(Point place);
    bool isRestOfDoubleTap(Point place);
    bool liftFinger(int finger, TouchPhase phase, Point position, double time);
    bool areWithin(double partOfHeight, Point one, Point other) const;

    int _width, _height;
    Touch _lastTap; // as it ended
    Part _lastTapped; // as it was when that tap began
    std::vector<std::shared_ptr<Finger>> _fingers;
};
