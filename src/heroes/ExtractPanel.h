#pragma once

#include "toolkit/BasePanel.h"

// Draws heroes, one or ten at a time. Above stands the hero whose pieces are on offer, below what draws
// cost in gems and in points.
class ExtractPanel : public BasePanel {
public:
    using BasePanel::BasePanel;

protected:
    void build() override;
    void dataChanged(std::string_view what) override;

private:
    void show();
    void showGuest();
    void showPrices();
    void askForTen();
    void openPointDialog();

    Ref<DisplayObject> _pointDialog;
};
