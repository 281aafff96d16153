#include "growth/SigilCell.h"

#include "core/records/SigilObject.h"
#include "toolkit/QuadText.h"

namespace {

// From the middle of the cell, in design units.
constexpr double SignHeight = -12, NameHeight = 28, LevelHeight = -34;
constexpr double TextWidth = 98, TextHeight = 30, TextSize = 25, ShadowDepth = 2;
constexpr Colour Orange = 0xFF8800;

void putText(BaseSprite& cell, const std::string& text, double y, Colour colour)
{
    const auto add = [&](Colour tint, double shift) {
        cell.put(make<QuadText>(text, TextSize, tint, TextWidth, TextHeight), shift - TextWidth / 2,
            y + shift - TextHeight / 2);
    };
    add(Black, ShadowDepth);
    add(colour, 0);
}

} // namespace

void putSigil(BaseSprite& cell, const Value& sigil)
{
    cell.putImage("sigil_frame");
    const Value row = sigil["itemConfig"];
    if (row.isNull())
        return;
    cell.putImage(row["className"].text(), 0, SignHeight);
    putText(cell, row["sigilname"].text(), NameHeight, SigilObject::getColorByQuality(row["quality"].toInt()));
    putText(cell, "Lv" + sigil["level"].text(), LevelHeight, Orange);
}
