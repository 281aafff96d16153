#pragma once

#include "engine/display/Container.h"

// A plain area that can be touched.
class Box : public DisplayObject {
public:
    Box(double width, double height) : _area{0, 0, width, height} { }

    Rectangle bounds() const override { return _area; }
    void draw(Painter&, const Matrix&, double) override { }

private:
    Rectangle _area;
};
