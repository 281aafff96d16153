#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"

// The heroes who support all teams: the commander in the middle, and 28 others in a ring around him.
class ReinforcementPanel : public BasePanel {
public:
    ReinforcementPanel() : BasePanel(0, 410) { }

protected:
    void build() override;
};

// A place of the board. A tap leads to the heroes who can take it.
class ReinforcementView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
