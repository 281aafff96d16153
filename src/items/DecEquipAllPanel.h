#pragma once

#include "items/OwnedRow.h"
#include "toolkit/PickerPanel.h"

// All equipment that nobody wears, the least valuable first. The player puts a piece into the slot from which
// he came, or takes one out again.
class DecEquipAllPanel : public PickerPanel {
public:
    explicit DecEquipAllPanel(int slot);

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& piece) override;
    void leave() override;

private:
    void putIn(const Value& piece);
    void takeOut(const Value& piece);

    const int _slot;
};

// One of them, with a button for either.
class DecEquipView : public OwnedRow {
public:
    DecEquipView(int dataIndex, Value config, Action putIn, Action takeOut)
        : OwnedRow(dataIndex, std::move(config)), _putIn(std::move(putIn)), _takeOut(std::move(takeOut))
    {
    }

protected:
    void build() override;

private:
    Action _putIn, _takeOut;
};
