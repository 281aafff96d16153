#pragma once

#include "items/HeroEquipPicker.h"
#include "items/PieceChangePanel.h"

// A worn piece of equipment is smelted into the better one that its row names.
class EquipSmeltPanel : public PieceChangePanel {
public:
    explicit EquipSmeltPanel(int piece);

    Value shownNow(const Value& opened) const override;

protected:
    void build() override;
    Side before() override;
    Side after() override;
    std::vector<Material> materials() override;
    Ref<BaseController> send() override;
    void leave() override;

private:
    Value row() const; // of `equipList`

    const int _place; // on the hero
};

// What a hero wears and what can be smelted, ready pieces first. A tap leads to the smelting of that piece.
class EquipSmeltListPanel : public HeroEquipPicker {
public:
    explicit EquipSmeltListPanel(std::string hero);

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& piece) override;
};

// One of them, with whether all that it takes is at hand.
class EquipSmeltView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
