#pragma once

#include "toolkit/BaseSprite.h"

class QuadText;

// A sheet that lies over a screen and tells more about one thing. The player can touch nothing of the
// screen behind it, but the two bars of the main screen stay free. Put it into the screen, in the middle
// between the bars, and fill it:
//
//     auto sheet = put(make<InfoSheet>());
//     sheet->putText(-232, -168, getText(Attack));
//     sheet->putText(60, -168, "+12", InfoSheet::GainColour);
//     sheet->putCloseButton();
//     sheet->closed = [this] { showSlots(); };
//
// Larger ones derive from it. Places count from the middle of the board, which is 560 x 420.
class InfoSheet : public BaseSprite {
public:
    static constexpr Colour LabelColour = 0xFFF3B0, GainColour = 0x5CFF5C;

    Action closed; // runs when the player has put the sheet away

    void putCloseButton(const std::string& caption = "btn_close_a", double x = 0);
    void closeAtAnyTouch(); // also one on its buttons, once these have acted
    void close();

    // A line that begins at this place.
    Ref<QuadText> putText(double x, double y, const std::string& text, Colour colour = LabelColour, double width = 260,
        double fontSize = 30);

    // The board with its two edges alone, for dialogs of another kind.
    static void putPlates(BaseSprite& dialog);

protected:
    void build() override;
};
