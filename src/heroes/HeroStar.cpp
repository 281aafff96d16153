#include "heroes/HeroStar.h"

#include "core/DesignStage.h"
#include "engine/display/Painter.h"
#include "engine/display/ShaderProgram.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr const char* Keys[] = {"intel", "magic", "ninja", "body", "energy"};
constexpr double UnitsOfAStep = 2; // design units

ShaderProgram& polygon()
{
    static ShaderProgram program(R"(
        attribute vec2 place;
        uniform mat4 projection;
        void main() { gl_Position = projection * vec4(place, 0.0, 1.0); })",
        R"(
        precision mediump float;
        uniform float alpha;
        void main() { gl_FragColor = vec4(alpha); })",
        "place");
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
    constexpr int corners = 7; // the middle, then around and back to the first one

    GLfloat places[2 * corners];
    for (int i = 0; i < corners; ++i) {
        const Point place = matrix.map(i == 0 ? Point{0, 0} : _corners[(i - 1) % _corners.size()]);
        places[2 * i] = static_cast<GLfloat>(place.x);
        places[2 * i + 1] = static_cast<GLfloat>(place.y);
    }
    painter.flush();
    ShaderProgram& program = polygon();
    program.use();
    glUniformMatrix4fv(program.uniform("projection"), 1, GL_FALSE, painter.projection());
    glUniform1f(program.uniform("alpha"), static_cast<GLfloat>(alpha));
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    for (const unsigned unused : {1, 2})
        glDisableVertexAttribArray(unused);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 0, places);
    glDrawArrays(GL_TRIANGLE_FAN, 0, corners);
    painter.restore();
}
