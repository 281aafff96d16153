#pragma once

#include "items/BagRow.h"
#include "toolkit/PickerPanel.h"

// What may be sold of one tab of the bag. The player ticks as much as he likes, reads what he gets for all of
// it, and comes back to the same tab.
class SellPanel : public PickerPanel {
public:
    explicit SellPanel(int category);

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& owned) override;
    void leave() override { goToBagPanel(); }

private:
    bool isChosen(const Value& owned) const;
    void toggle(const Value& owned);
    void giveUp();
    void refreshChoice();
    void askToSell();
    void sell(const Value& ids);
    void goToBagPanel() const;

    const int _index; // of the tab
    std::vector<Value> _sell_ids; // the ticked ones, in the order of the taps
    Ref<GameButton> _giveUp;
};

// One of them, with its price and a tick.
class SellView : public BagRow {
public:
    SellView(int dataIndex, const Value& config, bool isChosen, Action tapped);

protected:
    void build() override;

private:
    const bool _isChosen;
    Action _tapped;
};
