#include "engine/display/Quad.h"

#include "engine/display/Painter.h"

void Quad::draw(Painter& painter, const Matrix& matrix, double alpha)
{
    Vertex* vertex = painter.quads(nullptr, 1);
    if (!vertex)
        return;
    const std::uint32_t colour = premultiplied(_colour, alpha);
    for (const Point corner : {Point{0, 0}, Point{_width, 0}, Point{0, _height}, Point{_width, _height}}) {
        const Point place = matrix.map(corner);
        *vertex++ = {static_cast<float>(place.x), static_cast<float>(place.y), 0, 0, colour};
    }
}
