#pragma once

#include "engine/text/TextLayout.h"

#include <cstdint>
#include <vector>

// A drawn character: how much of each pixel it covers, and where it lies from the pen on the base
// line.
struct Glyph {
    int left = 0, top = 0;      // of the picture; top counts upward
    int width = 0, height = 0;
    std::vector<std::uint8_t> coverage;
};

// The font of the system, in two weights, with a second font for the characters that it lacks.
class SystemFont : public FontMetrics {
public:
    static const SystemFont& regular();
    static const SystemFont& bold();

    double advance(char32_t character, char32_t before) const override;
    double lineHeight() const override;
    double ascent() const;                  // from the top of a line to its base line, at size 1
    Glyph draw(char32_t character, double size) const;

private:
    SystemFont(const char* file, bool isBold);

    void* faceFor(char32_t character) const;

    void* _face;                // of FreeType; null when the file is missing
    void* _fallback;            // has one weight only
    bool _isBold;
};
