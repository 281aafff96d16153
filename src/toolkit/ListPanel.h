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

    struct Pages {
        double rowHeight;
        double top, width, height; // of the window
        int rowsOnPage = 10; // 0: one page, without a footer
        bool isBatched = false; // many plain rows, each a BaseQuadBatch
        double footerGap = 22; // between the window and the middle of the footer
    };
    // Puts a list that scrolls up and down within a page, and turns it after a swipe to the side.
    void putPages(BaseChooser::Maker row, const Pages& pages);

    Ref<BaseChooser> _list; // none: the panel comes and goes at once
};
