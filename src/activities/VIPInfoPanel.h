#pragma once

#include "hub/HelpPanel.h"

// All VIP levels with their rights, beginning with the player's own, and what the next one still takes.
class VIPInfoPanel : public HelpBoard {
public:
    VIPInfoPanel() : HelpBoard(0, 488, true) { }

protected:
    void build() override;
    void showContent() override;
    void leave() override;
};
