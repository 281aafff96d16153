#include "engine/text/TextLayout.h"

#include <algorithm>

namespace {

constexpr double SmallestSize = 6;
constexpr double ShrinkStep = 0.94;

struct Line {
    std::size_t first, end; // of its characters
    double width; // without blanks at the end
    bool cutsWord = false;
};

bool isBlank(char32_t character)
{
    return character == ' ' || character == '\t' || character == '\n' || character == '\r';
}

bool isWide(char32_t character)
{
    return character >= 0x2e80;
}

// Chinese texts may break between any two characters, but no line begins with a comma or what closes something.
bool mayBreakBetween(char32_t before, char32_t next)
{
    constexpr std::u32string_view closing = U"、。，．！？：；）】」』》〉”’";
    return (isWide(before) || isWide(next)) && closing.find(next) == closing.npos;
}

std::vector<Line> breakLines(std::u32string_view text, double width, double size, const FontMetrics& font)
{
    std::vector<Line> lines;
    std::size_t first = 0, lastBreak = 0;
    double pen = 0, ink = 0, inkAtBreak = 0;
    const auto endLine = [&](std::size_t end, double lineWidth) {
        lines.push_back({first, end, lineWidth});
        first = lastBreak = end;
        pen = ink = 0;
    };

    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\n') {
            endLine(i + 1, ink);
            continue;
        }
        const double advance = font.advance(text[i], i > first ? text[i - 1] : 0) * size;
        if (isBlank(text[i])) {
            pen += advance;
            lastBreak = i + 1;
            inkAtBreak = ink;
            continue;
        }
        if (i > first && mayBreakBetween(text[i - 1], text[i])) {
            lastBreak = i;
            inkAtBreak = ink;
        }
        if (pen + advance > width && i > first) {
            // At the last blank, or within a word that is longer than a line.
            if (lastBreak > first) {
                const std::size_t next = lastBreak;
                endLine(next, inkAtBreak);
                i = next - 1;
            } else {
                endLine(i, ink);
                lines.back().cutsWord = true;
                --i;
            }
            continue;
        }
        pen += advance;
        ink = pen;
    }
    endLine(text.size(), ink);
    return lines;
}

// The lines in the largest size, from this one down, in which all of them fit.
std::vector<Line> shrink(
    std::u32string_view text, const TextBox& box, double& size, const FontMetrics& font, bool mayCut)
{
    // A line that fits exactly must not break by a rounding error.
    constexpr double tolerance = 0.01;
    const double height = std::max(box.height, font.lineHeight() * SmallestSize) + tolerance;
    for (;; size *= ShrinkStep) {
        std::vector<Line> lines = breakLines(text, box.width + tolerance, size, font);
        const bool fits = lines.size() * font.lineHeight() * size <= height
            && (mayCut || std::ranges::none_of(lines, &Line::cutsWord));
        if (!box.shrinks || fits || size <= SmallestSize)
            return lines;
    }
}

double aligned(std::string_view alignment, double room, double size)
{
    if (alignment == "left" || alignment == "top")
        return 0;
    return alignment == "center" ? (room - size) / 2 : room - size;
}

} // namespace

TextLayout layOut(std::u32string_view text, const TextBox& box, const FontMetrics& font)
{
    TextLayout layout;
    if (text.empty())
        return layout;

    double size = box.size;
    std::vector<Line> lines = shrink(text, box, size, font, false);
    // A word that is too long in any size may as well be read.
    if (std::ranges::any_of(lines, &Line::cutsWord)) {
        size = box.size;
        lines = shrink(text, box, size, font, true);
    }

    layout.size = size;
    layout.lines = static_cast<int>(lines.size());
    layout.height = layout.lines * font.lineHeight() * size;
    layout.characters.reserve(text.size());
    double top = aligned(box.vAlign, box.height, layout.height);
    for (const Line& line : lines) {
        layout.width = std::max(layout.width, line.width);
        double pen = aligned(box.hAlign, box.width, line.width);
        for (std::size_t i = line.first; i < line.end; ++i) {
            layout.characters.push_back({text[i], pen, top});
            if (text[i] != '\n')
                pen += font.advance(text[i], i > line.first ? text[i - 1] : 0) * size;
        }
        top += font.lineHeight() * size;
    }
    return layout;
}
