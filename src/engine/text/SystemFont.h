#pragma once

#include "engine/text/TextLayout.h"

#include <cstdint>
#include <memory>
#include <vector>

// A drawn character: how much of each pixel it covers, and where it lies from the pen on the base
// line.
struct Glyph {
    int left = 0, top = 0; // of the picture; top counts upward
    int width = 0, height = 0;
    std::vector<std::uint8_t> coverage;
};

// Letters in two weights: those that the package brings, so that dialogs and web pages look like the
// rest of the game; the system's for what it lacks, and for the heights of lines; and a font for
// Chinese.
class SystemFont : public FontMetrics {
public:
    static const SystemFont& regular();
    static const SystemFont& bold();

    double advance(char32_t character, char32_t before) const override;
    double lineHeight() const override;
    double ascent() const; // from the top of a line to its base line, at size 1
    // Kept once drawn; null when the character has nothing to draw.
    std::shared_ptr<const Glyph> draw(char32_t character, double size) const;

private:
    SystemFont(const char* const (&files)[2], bool isBold);

    void* faceFor(char32_t character) const;
    double scaleOf(const void* face) const;
    std::shared_ptr<const Glyph> drawAnew(char32_t character, double size) const;

    // Faces of FreeType; null when the file is missing.
    void* _own;
    void* _system;
    bool _isBold;
};
