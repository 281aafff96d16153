#pragma once

#include "engine/text/SystemText.h"

#include <string>

// A text in a system font, with a glow around it or a shadow below, for titles, timers and what
// appears before the game's own font is loaded. Sizes are in design units. It takes no touches.
class GameText : public SystemText {
public:
    // `filter`: "" for the glow, "Shadow" for the shadow, anything else for neither.
    GameText(double width, double height, const std::string& text = "", Colour color = Black, bool bold = true,
        double fSize = 20, const std::string& filter = "", bool autoScale = true);
};
