#include "heroes/HeroStar.h"

#include "core/DesignStage.h"
#include "engine/display/Painter.h"
#include "engine/display/ShaderProgram.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr const char* Keys[] = {"intel", "magic", "ninja", "body", "energy"};
constexpr double UnitsOfAStep = 2; // design units

ShaderProgram& polygon()
{
    static ShaderProgram program(R"(
        attribute vec2 position;
        attribute vec4 tint;
        uniform mat4 projection;
        varying vec4 colour;
        void main() {
            gl_Position = projection * vec4(position, 0.0, 1.0);
            colour = tint;
        })",
        R"(
        precision mediump float;
        varying vec4 colour;
        void main() { gl_FragColor = colour; })",
        "position texturePoint tint");
    return program;
}

} // namespace

double HeroStar::distanceOf(const Value& value)
{
    // Great heroes have a hundred times the values of small ones.
    return std::log(std::max(1, value.toInt() / 5)) / 0.15 * UnitsOfAStep;
}

HeroStar::HeroStar(const Value& values)
{
    for (std::size_t i = 0; i < _corners.size(); ++i) {
        const double angle = std::numbers::pi * (0.5 + 0.4 * static_cast<double>(i)); // from straight down
        const double distance = distanceOf(values[Keys[i]]) * design().scale;
        _corners[i] = {std::cos(angle) * distance, std::sin(angle) * distance};
    }
}

Rectangle HeroStar::bounds() const
{
    double left = 0, top = 0, right = 0, bottom = 0;
    for (const Point& corner : _corners) {
        left = std::min(left, corner.x), right = std::max(right, corner.x);
        top = std::min(top, corner.y), bottom = std::max(bottom, corner.y);
    }
    return {left, top, right - left, bottom - top};
}

void HeroStar::draw(Painter& painter, const Matrix& matrix, double alpha)
{
    // Each quad holds the triangles of two sides; the last one has a single side left.
    constexpr int quads = 3;
    Vertex* vertex = painter.quads(nullptr, quads, {}, &polygon());
    if (!vertex)
        return;
    const std::uint32_t colour = premultiplied(White, alpha);
    const auto put = [&](Point place) {
        place = matrix.map(place);
        *vertex++ = {static_cast<float>(place.x), static_cast<float>(place.y), 0, 0, colour};
    };
    for (std::size_t first = 0; first < 2 * quads; first += 2) {
        const auto corner = [&](std::size_t number) { return _corners[number % _corners.size()]; };
        put(corner(first));
        put(corner(first + 1));
        put({0, 0});
        put(first + 2 < 2 * quads ? corner(first + 2) : corner(first + 1));
    }
}
