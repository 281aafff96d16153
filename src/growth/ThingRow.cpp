#include "growth/ThingRow.h"

#include "toolkit/QuadText.h"

namespace {

// In design units.
constexpr double RowEnd = 270, LineHeight = 40;
constexpr double LineTops[] = {-42, 2};
constexpr double TextSize = 28;
constexpr double ShadowDepth = 1;

}

void ThingRow::build()
{
    BaseQuadBatch::build();
    putImage("sigil_change_bg");
}

void ThingRow::addLine(Line line, const std::string& text, Colour colour, double x)
{
    const auto add = [&](Colour ink, double offset) {
        put(make<QuadText>(text, TextSize, ink, RowEnd - x, LineHeight, "left"), x + offset, LineTops[line] + offset);
    };
    add(Black, ShadowDepth);
    add(colour, 0);
}
