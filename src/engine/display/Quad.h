#pragma once

#include "engine/display/DisplayObject.h"

// A rectangle of one colour. It takes touches at every opacity, so a transparent one covers what
// lies beneath.
class Quad : public DisplayObject {
public:
    Quad(double width, double height, Colour colour = White) : _width(width), _height(height), _colour(colour) { }

    Colour colour() const { return _colour; }
    void setColour(Colour colour) { _colour = colour; }
    void setSize(double width, double height) { _width = width, _height = height; }

    Rectangle bounds() const override { return {0, 0, _width, _height}; }
    void draw(Painter& painter, const Matrix& matrix, double alpha) override;

private:
    double _width, _height;
    Colour _colour;
};
