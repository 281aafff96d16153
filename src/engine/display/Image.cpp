#include "engine/display/Image.h"

#include "engine/display/Painter.h"

namespace {

constexpr std::array<Point, 4> WholePicture = {{{0, 0}, {1, 0}, {0, 1}, {1, 1}}};

Point between(const std::array<Point, 4>& corners, double across, double down)
{
    const auto mix = [&](double topLeft, double topRight, double bottomLeft, double bottomRight) {
        return (topLeft * (1 - across) + topRight * across) * (1 - down)
            + (bottomLeft * (1 - across) + bottomRight * across) * down;
    };
    return {mix(corners[0].x, corners[1].x, corners[2].x, corners[3].x),
        mix(corners[0].y, corners[1].y, corners[2].y, corners[3].y)};
}

// How far `value` lies on the way from `from` to `to`, kept within it.
double wayTo(double value, double from, double to)
{
    return from == to ? 0 : std::clamp((value - from) / (to - from), 0.0, 1.0);
}

} // namespace

Image::Image(Ref<Texture> texture) : _texture(std::move(texture)), _points(WholePicture)
{
    if (_texture)
        takeSizeOf(*_texture);
}

void Image::takeSizeOf(const Texture& texture)
{
    _width = texture.width();
    _height = texture.height();
    if (!_cornersMoved)
        _corners = {{{0, 0}, {_width, 0}, {0, _height}, {_width, _height}}};
    _hasChanged = true;
}

void Image::setTexture(Ref<Texture> texture)
{
    _texture = std::move(texture);
    _hasChanged = true;
}

void Image::setCorner(Corner corner, Point place)
{
    _corners[corner] = place;
    _cornersMoved = true;
    _hasChanged = true;
}

void Image::setTexturePoint(Corner corner, Point point)
{
    _points[corner] = point;
    _hasChanged = true;
}

void Image::resetCorners()
{
    _cornersMoved = false;
    _points = WholePicture;
    _hasChanged = true;
    if (_texture)
        takeSizeOf(*_texture);
}

Rectangle Image::bounds() const
{
    if (!_cornersMoved)
        return {0, 0, _width, _height};
    const auto [left, right] = std::minmax({_corners[0].x, _corners[1].x, _corners[2].x, _corners[3].x});
    const auto [top, bottom] = std::minmax({_corners[0].y, _corners[1].y, _corners[2].y, _corners[3].y});
    return {left, top, right - left, bottom - top};
}

const Image::VisiblePart* Image::visiblePart() const
{
    if (!_texture || _texture->isReleased())
        return nullptr;
    if (std::exchange(_hasChanged, false))
        _visiblePart = findVisiblePart();
    return _visiblePart ? &*_visiblePart : nullptr;
}

// An atlas holds only the filled part of a picture. So the corners of what is drawn lie where the
// shown piece of the picture and its filled part overlap.
std::optional<Image::VisiblePart> Image::findVisiblePart() const
{
    const Rectangle& filled = _texture->filled();
    const double width = _texture->width(), height = _texture->height();
    const Point first = _points[TopLeft], last = _points[BottomRight];
    const double left = wayTo(filled.x / width, first.x, last.x),
                 right = wayTo(filled.right() / width, first.x, last.x);
    const double top = wayTo(filled.y / height, first.y, last.y),
                 bottom = wayTo(filled.bottom() / height, first.y, last.y);
    if (left == right || top == bottom)
        return {};

    VisiblePart part;
    const Rectangle& sheet = _texture->onSheet();
    const std::array<Point, 4> ways = {{{left, top}, {right, top}, {left, bottom}, {right, bottom}}};
    for (int corner = 0; corner < 4; ++corner) {
        const auto [across, down] = ways[corner];
        const Point place = between(_corners, across, down), shown = between(_points, across, down);
        const double u = sheet.x + (shown.x * width - filled.x) / filled.width * sheet.width;
        const double v = sheet.y + (shown.y * height - filled.y) / filled.height * sheet.height;
        part[corner]
            = {static_cast<float>(place.x), static_cast<float>(place.y), static_cast<float>(u), static_cast<float>(v)};
    }
    return part;
}

void Image::draw(Painter& painter, const Matrix& matrix, double alpha)
{
    const VisiblePart* part = visiblePart();
    Vertex* vertex = part ? painter.quads(_texture.get(), 1) : nullptr;
    if (!vertex)
        return;
    const std::uint32_t colour = premultiplied(_tint, alpha);
    for (const auto& [x, y, u, v] : *part) {
        const Point place = matrix.map({x, y});
        *vertex++ = {static_cast<float>(place.x), static_cast<float>(place.y), u, v, colour};
    }
}

std::vector<Shown> Image::shown() const
{
    if (!_texture || _texture->name().empty())
        return {};
    return {{_texture->name(), false, bounds()}};
}
