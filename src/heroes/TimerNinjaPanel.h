#pragma once

#include "hub/HelpPanel.h"

// Presents the hero whose pieces are on offer for some days, and where they can be found.
class TimerNinjaPanel : public HelpBoard {
public:
    using HelpBoard::HelpBoard;

    static void showOverCurrentPanel(); // once, however often it is asked for

protected:
    void showContent() override;
};
