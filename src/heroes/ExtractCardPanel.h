#pragma once

#include "toolkit/ListPanel.h"

// Lists the heroes whom the player may draw at his level. A tap on a portrait tells more about one.
class ExtractCardPanel : public ListPanel {
public:
    using ListPanel::ListPanel;

protected:
    void build() override;
};
