#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

struct Point {
    double x = 0;
    double y = 0;
};

struct Rectangle {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool empty() const { return width <= 0 || height <= 0; }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }

    Rectangle intersection(const Rectangle& other) const
    {
        const double left = std::max(x, other.x), top = std::max(y, other.y);
        return {left, top, std::max(0.0, std::min(right(), other.right()) - left),
            std::max(0.0, std::min(bottom(), other.bottom()) - top)};
    }
    // The smallest rectangle around both.
    Rectangle united(const Rectangle& other) const
    {
        const double left = std::min(x, other.x), top = std::min(y, other.y);
        return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
    }
};

// x' = a x + c y + tx,  y' = b x + d y + ty
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point map(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // First this, then `outer`.
    Matrix then(const Matrix& outer) const
    {
        return {outer.a * a + outer.c * b, outer.b * a + outer.d * b, outer.a * c + outer.c * d,
            outer.b * c + outer.d * d, outer.a * tx + outer.c * ty + outer.tx, outer.b * tx + outer.d * ty + outer.ty};
    }
    double determinant() const { return a * d - b * c; }
    Matrix inverse() const
    {
        const double n = determinant();
        if (n == 0)
            return {0, 0, 0, 0, 0, 0};
        return {d / n, -b / n, -c / n, a / n, (c * ty - d * tx) / n, (b * tx - a * ty) / n};
    }
    Rectangle mapBounds(const Rectangle& r) const
    {
        const Point p[]
            = {map({r.x, r.y}), map({r.right(), r.y}), map({r.x, r.bottom()}), map({r.right(), r.bottom()})};
        const auto [left, right] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
        const auto [top, bottom] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
        return {left, top, right - left, bottom - top};
    }
};

// 0xRRGGBB; opacity is kept apart from it everywhere.
using Colour = std::uint32_t;
constexpr Colour White = 0xffffff;
constexpr Colour Black = 0x000000;

// Half a size is a whole number of pixels: the value is truncated, then shifted right by one.
inline int half(double size)
{
    return static_cast<int>(size) >> 1;
}
