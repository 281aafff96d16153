#pragma once

#include "toolkit/BaseView.h"
#include "toolkit/ListPanel.h"

// All activities that the player's level has reached, each as a wide tile that tells whether it is open
// and leads there.
class ActivePanel : public ListPanel {
public:
    ActivePanel() : ListPanel(0, 488) { }

protected:
    void build() override;
    void dataChanged(std::string_view what) override;

private:
    void showList();
};

class ActiveAreaView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;

private:
    void askForMeal();
    void showStatus();
    void showBossTime();
};
