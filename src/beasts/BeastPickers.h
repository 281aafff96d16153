#pragma once

#include "toolkit/PickerPanel.h"

// Picks the hero into whom a beast shall be sealed.
class BeastNinjaPanel : public PickerPanel {
public:
    BeastNinjaPanel();

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& hero) override;
};

// Picks the beast that shall be sealed into the hero, and releases the one that he has.
class BeastChooserPanel : public PickerPanel {
public:
    BeastChooserPanel();

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& beast) override;

private:
    bool _hasButtons = false; // those of the rows lie in a set of their own, and come with it
};
