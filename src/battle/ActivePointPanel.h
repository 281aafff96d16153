#pragma once

#include "toolkit/BaseView.h"
#include "toolkit/ListPanel.h"

// The stages of one special activity. Each can be fought a few times a day; some cost items, too.
class ActivePointPanel : public ListPanel {
public:
    ActivePointPanel() : ListPanel(0, 488) { }

    static inline std::string type; // of the activity whose stages are listed

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    void refresh();
};

class ActivePointView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;

private:
    int tries() const;
    void attack();
};
