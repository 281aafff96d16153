#include "engine/text/SystemText.h"

#include "engine/display/Painter.h"
#include "engine/text/SystemFont.h"
#include "engine/text/Utf8.h"

#include <cmath>

namespace {

constexpr double LargestBox = 2048;

// How much of each pixel is covered, from 0 to 1.
struct Coverage {
    int width, height;
    std::vector<float> values = std::vector<float>(std::size_t(width) * height);

    float at(int x, int y) const
    {
        return x >= 0 && y >= 0 && x < width && y < height ? values[std::size_t(y) * width + x] : 0;
    }
};

// The drawn characters of a text, and the box that they fill.
struct Ink {
    struct Placed {
        std::shared_ptr<const Glyph> glyph;
        int x, y;
    };
    std::vector<Placed> glyphs;
    int left = INT32_MAX, top = INT32_MAX, right = INT32_MIN, bottom = INT32_MIN;

    void add(std::shared_ptr<const Glyph> glyph, int x, int y)
    {
        left = std::min(left, x), top = std::min(top, y);
        right = std::max(right, x + glyph->width), bottom = std::max(bottom, y + glyph->height);
        glyphs.push_back({std::move(glyph), x, y});
    }
    void widen(int rim) { left -= rim, top -= rim, right += rim, bottom += rim; }
};

Ink inkOf(const TextLayout& layout, const SystemFont& font)
{
    Ink ink;
    for (const auto& [code, x, lineTop] : layout.characters)
        if (const auto glyph = font.draw(code, layout.size))
            ink.add(glyph, static_cast<int>(std::lround(x)) + glyph->left,
                static_cast<int>(std::lround(lineTop + font.ascent() * layout.size)) - glyph->top);
    return ink;
}

// Where letters overlap, the darker one counts.
Coverage coverageOf(const Ink& ink)
{
    constexpr int largest = static_cast<int>(LargestBox);

    Coverage covered{std::min(ink.right - ink.left, largest), std::min(ink.bottom - ink.top, largest)};
    for (const auto& [glyph, left, top] : ink.glyphs)
        for (int row = 0; row < glyph->height; ++row)
            for (int column = 0; column < glyph->width; ++column) {
                const int x = left - ink.left + column, y = top - ink.top + row;
                if (x >= covered.width || y >= covered.height)
                    continue;
                float& value = covered.values[std::size_t(y) * covered.width + x];
                value = std::max(value, glyph->coverage[std::size_t(row) * glyph->width + column] / 255.0f);
            }
    return covered;
}

// Averages each pixel with its neighbours along one direction.
Coverage averaged(const Coverage& source, int radius, int stepX, int stepY)
{
    Coverage result{source.width, source.height};
    for (int y = 0; y < source.height; ++y)
        for (int x = 0; x < source.width; ++x) {
            float sum = 0;
            for (int i = -radius; i <= radius; ++i)
                sum += source.at(x + i * stepX, y + i * stepY);
            result.values[std::size_t(y) * source.width + x] = sum / (2 * radius + 1);
        }
    return result;
}

// Lays a colour over what is there.
void cover(float (&pixel)[4], Colour colour, float alpha)
{
    const float channels[] = {(colour >> 16 & 255) / 255.0f, (colour >> 8 & 255) / 255.0f, (colour & 255) / 255.0f, 1};
    for (int i = 0; i < 4; ++i)
        pixel[i] = channels[i] * alpha + pixel[i] * (1 - alpha);
}

} // namespace

SystemText::SystemText(double width, double height, std::string text, double size, Colour colour, bool bold)
    : _width(std::min(width, LargestBox)), _height(std::min(height, LargestBox)), _size(size), _text(std::move(text)),
      _colour(colour), _bold(bold)
{
}

template <class T>
void SystemText::change(T& value, const T& wanted)
{
    value = wanted;
    _changed = true;
}

void SystemText::setText(const std::string& text)
{
    if (text != _text)
        change(_text, text);
}

void SystemText::setColour(Colour colour)
{
    change(_colour, colour);
}
void SystemText::setHAlign(const std::string& alignment)
{
    change(_hAlign, alignment);
}
void SystemText::setVAlign(const std::string& alignment)
{
    change(_vAlign, alignment);
}
void SystemText::setAutoScale(bool shrinks)
{
    change(_shrinks, shrinks);
}
void SystemText::setGlow(std::optional<Glow> glow)
{
    change(_glow, glow);
}
void SystemText::setShadow(std::optional<double> distance)
{
    change(_shadow, distance);
}

const SystemFont& SystemText::font() const
{
    return _bold ? SystemFont::bold() : SystemFont::regular();
}

TextLayout SystemText::layOut() const
{
    return ::layOut(characters(_text), {_width, _height, _size, _hAlign, _vAlign, _shrinks}, font());
}

void SystemText::render()
{
    _changed = false;
    _texture = nullptr;
    Ink ink = inkOf(layOut(), font());
    if (ink.glyphs.empty())
        return;

    const int blur = _glow ? std::max(1, static_cast<int>(std::lround(_glow->blur))) : 0;
    const int shadow = _shadow ? static_cast<int>(std::lround(*_shadow * std::sqrt(0.5))) : 0;
    ink.widen(std::max(2 * blur, shadow) + 1);
    const Coverage letters = coverageOf(ink);
    const Coverage glow = blur ? averaged(averaged(letters, blur, 1, 0), blur, 0, 1) : Coverage{0, 0};

    Bitmap bitmap{letters.width, letters.height, {}, true};
    bitmap.rgba.reserve(4 * letters.values.size());
    for (int y = 0; y < letters.height; ++y)
        for (int x = 0; x < letters.width; ++x) {
            float pixel[4] = {};
            if (_glow)
                cover(pixel, _glow->colour, std::min(1.0f, glow.at(x, y) * static_cast<float>(_glow->strength)));
            if (_shadow)
                cover(pixel, Black, letters.at(x - shadow, y - shadow));
            cover(pixel, _colour, letters.at(x, y));
            for (const float channel : pixel)
                bitmap.rgba.push_back(static_cast<std::uint8_t>(channel * 255 + 0.5f));
        }
    _place = {static_cast<double>(ink.left), static_cast<double>(ink.top)};
    _texture = Texture::fromBitmap(std::move(bitmap));
}

void SystemText::draw(Painter& painter, const Matrix& matrix, double alpha)
{
    if (_changed)
        render();
    if (_texture)
        drawPicture(
            painter, _texture.get(), {_place.x, _place.y, _texture->width(), _texture->height()}, matrix, alpha);
}

std::vector<Shown> SystemText::shown() const
{
    if (_text.empty())
        return {};
    std::string read = _text; // a blank that holds words together reads like any other
    for (std::size_t place = 0; (place = read.find("\u00a0", place)) != read.npos;)
        read.replace(place, 2, " ");
    return {{read, true, bounds()}};
}
