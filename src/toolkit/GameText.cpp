#include "toolkit/GameText.h"

#include "core/DesignStage.h"

#include <algorithm>

namespace {

constexpr double LargestBox = 2048;
constexpr double ShadowDistance = 2;
constexpr double GlowStrength = 5;
constexpr double GlowPart = 0.1; // of the letters' size

// The glow sets a text off from whatever lies behind it.
Colour glowFor(Colour text)
{
    constexpr Colour almostWhite = 0xfeffff, paleBlue = 0xa6ffff;
    return text == Black ? White : text == almostWhite ? paleBlue : Black;
}

} // namespace

GameText::GameText(double width, double height, const std::string& text, Colour color, bool bold, double fSize,
    const std::string& filter, bool autoScale)
    : SystemText(std::min(LargestBox, width * design().scale), std::min(LargestBox, height * design().scale), text,
        fSize * design().scale, color, bold)
{
    setTouchable(false);
    setAutoScale(autoScale);
    if (filter.empty())
        setGlow(Glow{glowFor(color), fSize * GlowPart, GlowStrength});
    else if (filter == "Shadow")
        setShadow(ShadowDistance);
}
