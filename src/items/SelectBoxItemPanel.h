#pragma once

#include "hub/InputDialog.h"
#include "toolkit/BaseChooser.h"

// A box of which the player may keep one thing: he picks it, and confirms.
class SelectBoxItemPanel : public InputDialog {
public:
    explicit SelectBoxItemPanel(Value box) : _itemid(std::move(box)) { }

protected:
    void build() override;

private:
    void addStrip();
    void setObj(const Value& choice);
    void confirm();

    const Value _itemid; // of the box
    std::vector<Value> _choices; // rows `id`, `num`, `evo`, `ischoose`
    Value _chosen; // one of them; null: none yet
    Ref<BaseChooser> _strip;
};

// One of the things, with a tick once it is picked.
class SelectBoxItemView : public BaseView {
public:
    SelectBoxItemView(int dataIndex, Value config, Action picked)
        : BaseView(dataIndex, std::move(config)), _picked(std::move(picked))
    {
    }

protected:
    void build() override;

private:
    Action _picked;
};
