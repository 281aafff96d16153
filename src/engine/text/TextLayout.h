#pragma once

#include <string>
#include <string_view>
#include <vector>

// Widths and heights of a font at size 1.
class FontMetrics {
public:
    virtual ~FontMetrics() = default;
    // How far the next character stands behind this one; `before` is the one ahead of it, or 0.
    virtual double advance(char32_t character, char32_t before) const = 0;
    virtual double lineHeight() const = 0;
};

// Where a text goes: a box, the size of its letters, and how it lies in the box ("left", "center",
// "right"; "top", "center", "bottom").
struct TextBox {
    double width = 0;
    double height = 0;
    double size = 0;
    std::string_view hAlign = "center";
    std::string_view vAlign = "center";
    bool shrinks = true; // until all of it fits; else it may run out of the box below
};

// Every character of a text in its place, blanks and line breaks included.
struct TextLayout {
    struct Character {
        char32_t code;
        double x; // of the pen
        double top; // of the line
    };

    std::vector<Character> characters;
    double size = 0; // after shrinking
    double width = 0; // of the longest line
    double height = 0;
    int lines = 0;
};

TextLayout layOut(std::u32string_view text, const TextBox& box, const FontMetrics& font);
