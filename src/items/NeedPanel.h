#pragma once

#include "hub/InputDialog.h"
#include "toolkit/MaterialRow.h"

// What an item needs besides itself when it is used, and how much of that the player has.
class NeedPanel : public InputDialog {
public:
    explicit NeedPanel(Value item) : _item(std::move(item)) { }

protected:
    void build() override;

private:
    void compound();

    const Value _item; // its id
    std::vector<Material> _needs;
};

// One of these things. It is green when there is enough of it.
class NeedView : public BaseSprite {
public:
    explicit NeedView(Material need) : _need(std::move(need)) { }

protected:
    void build() override;

private:
    Material _need;
};
