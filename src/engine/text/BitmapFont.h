#pragma once

#include "engine/display/Texture.h"
#include "engine/text/TextLayout.h"

#include <pugixml.hpp>
#include <string_view>
#include <unordered_map>

class QuadBatch;

// A font whose characters lie as pictures on one sheet, so that a screen can draw all its texts in
// one go. Characters that the sheet lacks come from the system font, on a sheet of their own.
//
// Each character of a text becomes one quad, in text order, blanks and line breaks included: names
// are coloured by the index of their quads.
class BitmapFont : public Object, public FontMetrics {
public:
    // Null when the description is no font.
    static Ref<BitmapFont> read(const pugi::xml_document& description, Ref<Texture> sheet);

    // Adds a text to a batch. With a background it can be read over any picture, but then its quads
    // are no longer its characters alone.
    void fill(QuadBatch& batch, std::string_view text, TextBox box, Colour colour, bool background = false) const;
    // The same for a line of a chat: it wraps, keeps its size, and returns the height that it takes
    // beyond its first line.
    double fillChat(QuadBatch& batch, std::string_view text, TextBox box, Colour colour, bool background = false) const;

    double nativeSize() const { return _size; } // a size of -1 stands for it
    double advance(char32_t character, char32_t before) const override;
    double lineHeight() const override { return _lineHeight / _size; }

private:
    struct Character {
        Ref<Texture> picture; // none for a blank
        double xOffset, yOffset, advance;
    };
    struct Placed {
        Ref<Texture> picture;
        Rectangle area;
    };

    BitmapFont() = default;
    template <class T, class... Arguments>
    friend Ref<T> make(Arguments&&...);

    std::vector<Placed> place(std::u32string_view text, TextBox& box, TextLayout& layout) const;
    TextLayout add(QuadBatch& batch, std::string_view text, TextBox box, Colour colour, bool background) const;

    double _size = 1, _lineHeight = 1, _base = 1;
    std::unordered_map<char32_t, Character> _characters;
    std::unordered_map<std::uint64_t, double> _kerning;
};
