#include "engine/text/BitmapFont.h"

#include "engine/display/QuadBatch.h"
#include "engine/text/SystemFont.h"
#include "engine/text/Utf8.h"

#include <cmath>
#include <map>

namespace {

// The background is the text itself in ink, a little to each side.
constexpr Colour Ink = 0x2b2a33;
constexpr double InkAlpha = 0.75;
constexpr double InkOffset = 0.06; // of the size of the letters

std::uint64_t pairOf(char32_t before, char32_t character)
{
    return static_cast<std::uint64_t>(before) << 32 | character;
}

using Glyphs = std::map<char32_t, Glyph>;

// A sheet on which glyphs stand in rows, all as high as the highest of them.
struct Rows {
    std::vector<Rectangle> places; // in the order of the glyphs
    int width = 0, height = 0;

    explicit Rows(const Glyphs& glyphs)
    {
        constexpr int gap = 1;
        constexpr int longestRow = 1024;

        int rowHeight = 0, left = 0, top = 0;
        for (const auto& [character, glyph] : glyphs)
            rowHeight = std::max(rowHeight, glyph.height + gap);
        for (const auto& [character, glyph] : glyphs) {
            if (left > 0 && left + glyph.width > longestRow) {
                left = 0;
                top += rowHeight;
            }
            places.push_back({double(left), double(top), double(glyph.width), double(glyph.height)});
            left += glyph.width + gap;
            width = std::max(width, left);
        }
        height = top + rowHeight;
    }
};

Bitmap drawSheet(const Glyphs& glyphs, const Rows& rows)
{
    Bitmap bitmap{rows.width, rows.height, {}, true};
    bitmap.rgba.resize(std::size_t(4) * bitmap.width * bitmap.height);
    auto place = rows.places.begin();
    for (const auto& [character, glyph] : glyphs) {
        const std::size_t corner = std::size_t(place->y) * bitmap.width + std::size_t(place->x);
        ++place;
        for (int y = 0; y < glyph.height; ++y)
            for (int x = 0; x < glyph.width; ++x)
                std::fill_n(&bitmap.rgba[4 * (corner + std::size_t(y) * bitmap.width + x)], 4,
                    glyph.coverage[std::size_t(y) * glyph.width + x]);
    }
    return bitmap;
}

// Draws the characters that a text needs beyond its sheet on a sheet of their own.
std::map<char32_t, std::pair<Ref<Texture>, Glyph>> drawMissing(const std::u32string& missing, double size)
{
    Glyphs glyphs;
    for (const char32_t character : missing)
        if (const auto glyph = SystemFont::bold().draw(character, size))
            glyphs.emplace(character, *glyph);
    if (glyphs.empty())
        return {};

    const Rows rows(glyphs);
    const auto sheet = Texture::fromBitmap(drawSheet(glyphs, rows));
    std::map<char32_t, std::pair<Ref<Texture>, Glyph>> drawn;
    auto place = rows.places.begin();
    for (const auto& [character, glyph] : glyphs)
        drawn[character] = {sheet->part(*place++), glyph};
    return drawn;
}

} // namespace

Ref<BitmapFont> BitmapFont::read(const pugi::xml_document& description, Ref<Texture> sheet)
{
    const pugi::xml_node root = description.child("font");
    const double size = std::abs(root.child("info").attribute("size").as_double());
    if (size < 1 || !sheet)
        return nullptr;

    auto font = make<BitmapFont>();
    font->_size = size;
    font->_lineHeight = std::max(1.0, root.child("common").attribute("lineHeight").as_double(size));
    font->_base = root.child("common").attribute("base").as_double(size);
    const Rectangle whole{0, 0, sheet->width() * sheet->scale(), sheet->height() * sheet->scale()};
    for (const pugi::xml_node& node : root.child("chars").children("char")) {
        const auto number = [&](const char* name) { return node.attribute(name).as_double(); };
        const Rectangle region{number("x"), number("y"), number("width"), number("height")};
        const Rectangle inside = region.intersection(whole);
        Character character{nullptr, number("xoffset"), number("yoffset"), number("xadvance")};
        const char32_t code = node.attribute("id").as_uint();
        if (code > ' ' && !region.empty() && inside.width == region.width && inside.height == region.height)
            character.picture = sheet->part(region);
        font->_characters[code] = std::move(character);
    }
    for (const pugi::xml_node& node : root.child("kernings").children("kerning"))
        font->_kerning[pairOf(node.attribute("first").as_uint(), node.attribute("second").as_uint())]
            = node.attribute("amount").as_double();
    return font;
}

double BitmapFont::advance(char32_t character, char32_t before) const
{
    const auto found = _characters.find(character);
    if (found == _characters.end())
        return SystemFont::bold().advance(character, before);
    double advance = found->second.advance;
    if (before && !_kerning.empty())
        if (const auto kerning = _kerning.find(pairOf(before, character)); kerning != _kerning.end())
            advance += kerning->second;
    return advance / _size;
}

// The picture and the place of each character; those that show nothing have no picture.
std::vector<BitmapFont::Placed> BitmapFont::place(std::u32string_view text, TextBox& box, TextLayout& layout) const
{
    if (box.size < 0)
        box.size = _size;
    layout = layOut(text, box, *this);

    std::u32string missing;
    for (const auto& character : layout.characters)
        if (character.code > ' ' && !_characters.contains(character.code))
            missing += character.code;
    const auto drawn = drawMissing(missing, layout.size);

    const double scale = layout.size / _size;
    std::vector<Placed> placed;
    placed.reserve(layout.characters.size());
    for (const auto& [code, x, top] : layout.characters) {
        if (const auto known = _characters.find(code); known != _characters.end() && known->second.picture) {
            const Character& character = known->second;
            const double pixels = scale * character.picture->scale();
            placed.push_back({character.picture,
                {x + character.xOffset * scale, top + character.yOffset * scale, character.picture->width() * pixels,
                    character.picture->height() * pixels}});
        } else if (const auto found = drawn.find(code); found != drawn.end()) {
            const auto& [picture, glyph] = found->second;
            placed.push_back({picture,
                {std::round(x) + glyph.left, std::round(top + _base * scale) - glyph.top, picture->width(),
                    picture->height()}});
        } else {
            placed.push_back({nullptr, {x, top, 0, 0}});
        }
    }
    return placed;
}

TextLayout BitmapFont::add(QuadBatch& batch, std::string_view text, TextBox box, Colour colour, bool background) const
{
    TextLayout layout;
    const auto placed = place(characters(text), box, layout);
    // Blanks take the sheet of their neighbours, so that a text stays in one piece.
    Ref<Texture> sheet;
    Rectangle area;
    for (const auto& [picture, ink] : placed)
        if (picture) {
            area = sheet ? area.united(ink) : ink;
            sheet = sheet ? sheet : picture;
        }
    const auto addAll = [&](Colour tint, double alpha, double offsetX, double offsetY) {
        for (const auto& [picture, ink] : placed) {
            const double left = ink.x + offsetX, top = ink.y + offsetY;
            const double right = left + ink.width, bottom = top + ink.height;
            const Rectangle from = picture ? picture->onSheet() : Rectangle();
            batch.addQuad(picture ? picture : sheet, {{{left, top}, {right, top}, {left, bottom}, {right, bottom}}},
                {{{from.x, from.y}, {from.right(), from.y}, {from.x, from.bottom()}, {from.right(), from.bottom()}}},
                tint, alpha);
        }
    };
    if (background)
        for (const Point side : {Point{-1, 0}, Point{1, 0}, Point{0, -1}, Point{0, 1.5}})
            addAll(Ink, InkAlpha, side.x * InkOffset * layout.size, side.y * InkOffset * layout.size);
    addAll(colour, 1, 0, 0);
    if (!text.empty())
        batch.label(std::string(text), area);
    return layout;
}

void BitmapFont::fill(QuadBatch& batch, std::string_view text, TextBox box, Colour colour, bool background) const
{
    add(batch, text, box, colour, background);
}

double BitmapFont::fillChat(QuadBatch& batch, std::string_view text, TextBox box, Colour colour, bool background) const
{
    box.shrinks = false;
    const TextLayout layout = add(batch, text, box, colour, background);
    return layout.lines > 1 ? layout.height * (layout.lines - 1) / layout.lines : 0;
}
