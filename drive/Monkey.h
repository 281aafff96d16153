#pragma once

#include "drive/Eyes.h"
#include "engine/platform/Application.h"

#include <functional>
#include <random>
#include <string>

// Plays like a child with the phone of its parents: taps and drags what it sees, with one finger or
// two, types, presses the back key and switches the phone off and on. The same seed plays the same.
class Monkey {
public:
    Monkey(Application& application, const Eyes& eyes, std::function<void()> step, unsigned seed);

    // Both tell what went wrong; "" when all is well.
    std::string play(double seconds);
    // The parents are back: they want to see the stages, from wherever the child has left the game.
    std::string returnToStages();

private:
    using Things = std::vector<Eyes::Seen>;

    Things touchableThings();
    Point placeOn(const Things& things);
    Point toyAmong(const Things& things);
    Point anywhere();
    bool answers(Point place) const;
    void act(const Things& things);
    void tap(Point place);
    void drag(Point from, Point to, int finger);
    void useTwoFingers(const Things& things);
    void sleep();
    void signIn(const Things& things);
    void type(const std::string& text);
    void wait(double seconds);
    int dice(int sides) { return static_cast<int>(_random() % static_cast<unsigned>(sides)); }

    Application& _application;
    const Eyes& _eyes;
    std::function<void()> _step;
    std::mt19937 _random;
    bool _sawUnknownPicture = false;
};
