#pragma once

#include "engine/data/Value.h"
#include "engine/display/DisplayObject.h"

#include <array>

// The five base values of a hero as one white surface: the further a corner lies from the middle, the greater
// the value in its direction.
class HeroStar : public DisplayObject {
public:
    // Clockwise from below: `intel`, `magic`, `ninja`, `body`, `energy`.
    explicit HeroStar(const Value& values);

    // How far from the middle the corner of a value lies, in design units.
    static double distanceOf(const Value& value);

    Rectangle bounds() const override;
    void draw(Painter& painter, const Matrix& matrix, double alpha) override;

private:
    std::array<Point, 5> _corners; // pixels from the middle
};
