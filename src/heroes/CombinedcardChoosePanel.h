#pragma once

#include "toolkit/PickerPanel.h"

// Who may fill one place of the fusion card that is being put together. A tap chooses him and leads
// back; whoever leaves without a choice loses those that he made before.
class CombinedcardChoosePanel : public PickerPanel {
public:
    explicit CombinedcardChoosePanel(int index)
        : PickerPanel({.title = "title_choosehero", .width = 580, .height = 550}), _index(index)
    {
    }

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& hero) override;
    void leave() override;

private:
    int _index;
};
