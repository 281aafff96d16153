#include "engine/display/QuadBatch.h"

#include "engine/display/Image.h"
#include "engine/display/Quad.h"

namespace {

Vertex vertexAt(Point place, Point onSheet, std::uint32_t colour)
{
    return {static_cast<float>(place.x), static_cast<float>(place.y), static_cast<float>(onSheet.x),
        static_cast<float>(onSheet.y), colour};
}

} // namespace

void QuadBatch::join(const Ref<Texture>& texture, std::size_t count)
{
    if (_runs.empty() || !(_runs.back().texture == texture))
        _runs.push_back({texture, 0});
    _runs.back().count += count;
}

void QuadBatch::cover(const Rectangle& area)
{
    _bounds = _isCovered ? _bounds.united(area) : area;
    _isCovered = true;
}

void QuadBatch::add(const Image& image)
{
    const Image::VisiblePart* part = image.visiblePart();
    if (!part)
        return;
    const Matrix matrix = image.matrix();
    const std::uint32_t colour = premultiplied(image.tint(), image.alpha());
    for (const auto& [x, y, u, v] : *part)
        _corners.push_back(vertexAt(matrix.map({x, y}), {u, v}, colour));
    join(image.texture(), 1);
    cover(image.boundsInParent());
    for (auto& [name, isText, area] : image.shown())
        _shown.push_back({name, isText, matrix.mapBounds(area)});
}

void QuadBatch::add(const Quad& quad)
{
    const Rectangle area = quad.bounds();
    const Matrix matrix = quad.matrix();
    addQuad(nullptr,
        {matrix.map({0, 0}), matrix.map({area.width, 0}), matrix.map({0, area.height}),
            matrix.map({area.width, area.height})},
        {}, quad.colour(), quad.alpha());
}

void QuadBatch::add(const QuadBatch& batch)
{
    if (batch._corners.empty() || &batch == this)
        return;
    const Matrix matrix = batch.matrix();
    const double alpha = batch.alpha();
    cover(batch.boundsInParent());
    for (const Vertex& corner : batch._corners)
        _corners.push_back(
            vertexAt(matrix.map({corner.x, corner.y}), {corner.u, corner.v}, faded(corner.colour, alpha)));
    for (const Run& run : batch._runs)
        join(run.texture, run.count);
    for (const auto& [name, isText, area] : batch._shown)
        _shown.push_back({name, isText, matrix.mapBounds(area)});
}

void QuadBatch::add(const DisplayObject& object)
{
    if (const auto* image = dynamic_cast<const Image*>(&object))
        add(*image);
    else if (const auto* quad = dynamic_cast<const Quad*>(&object))
        add(*quad);
    else if (const auto* batch = dynamic_cast<const QuadBatch*>(&object))
        add(*batch);
}

void QuadBatch::addQuad(const Ref<Texture>& texture, const std::array<Point, 4>& corners,
    const std::array<Point, 4>& onSheet, Colour colour, double alpha)
{
    const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    const auto [top, bottom] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    cover({left, top, right - left, bottom - top});
    for (int corner = 0; corner < 4; ++corner)
        _corners.push_back(vertexAt(corners[corner], onSheet[corner], premultiplied(colour, alpha)));
    join(texture, 1);
}

void QuadBatch::reset()
{
    _corners.clear();
    _runs.clear();
    _shown.clear();
    _bounds = {};
    _isCovered = false;
}

void QuadBatch::setQuadColour(int quad, Colour colour)
{
    if (quad < 0 || quad >= quadCount())
        return;
    for (int corner = quad * 4; corner < quad * 4 + 4; ++corner)
        _corners[corner].colour = premultiplied(colour, (_corners[corner].colour >> 24) / 255.0);
}

void QuadBatch::draw(Painter& painter, const Matrix& matrix, double alpha)
{
    const auto a = static_cast<float>(matrix.a), b = static_cast<float>(matrix.b), c = static_cast<float>(matrix.c),
               d = static_cast<float>(matrix.d), tx = static_cast<float>(matrix.tx), ty = static_cast<float>(matrix.ty);
    const Vertex* from = _corners.data();
    for (const Run& run : _runs) {
        const Vertex* const first = std::exchange(from, from + run.count * 4);
        Vertex* corner = painter.quads(run.texture.get(), run.count);
        if (!corner)
            continue;
        const Vertex* const end = std::copy(first, from, corner);
        for (; corner != end; ++corner) {
            const float x = corner->x, y = corner->y;
            corner->x = a * x + c * y + tx;
            corner->y = b * x + d * y + ty;
            if (alpha < 1)
                corner->colour = faded(corner->colour, alpha);
        }
    }
}
