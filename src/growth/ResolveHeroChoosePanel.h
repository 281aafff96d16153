#pragma once

#include "toolkit/PickerPanel.h"

// All heroes who can wear souls, the rarest first. A tap shows those of one.
class ResolveHeroChoosePanel : public PickerPanel {
public:
    ResolveHeroChoosePanel() : PickerPanel({.title = "title_choosehero", .leadsTo = "ninjaNewSoul"}) { }

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& hero) override;
};
