#pragma once

#include "toolkit/BaseQuadBatchChooser.h"

// A soul or a sigil in a list of which the player picks one: its picture on the left, and two lines
// about it. For a batched list, as PickerPanel makes with `isBatched`:
//
//     void ChangeSigilView::build()
//     {
//         ThingRow::build();
//         putImage(sigil["className"].text(), PictureX);
//         addLine(Upper, sigil["sigilname"].text(), SigilObject::getColorByQuality(quality));
//         addLine(Upper, "LV:" + config["level"].text(), Green, 110);
//     }
class ThingRow : public BaseQuadBatch {
public:
    static constexpr double Height = 140; // the pitch of such rows

    using BaseQuadBatch::BaseQuadBatch;

protected:
    enum Line { Upper, Lower };
    static constexpr double PictureX = -225, TextX = -165; // design units from the middle of the row

    void build() override;
    // Several texts may share a line. They shrink where they would leave the row.
    void addLine(Line line, const std::string& text, Colour colour = White, double x = TextX);
};
