#pragma once

#include "toolkit/BaseChooser.h"
#include "toolkit/BasePanel.h"

// A panel around a list. The first rows slide in when the panel comes, and out before it goes.
class ListPanel : public BasePanel {
public:
    using BasePanel::BasePanel;

    void hideNotify() override;
    void showNotify() override;

protected:
    // Puts a list that scrolls up and down, in a window of this size. All in design units.
    void putList(BaseChooser::Maker row, double rowHeight, double top, double width, double height);

    Ref<BaseChooser> _list;         // none: the panel comes and goes at once
};
