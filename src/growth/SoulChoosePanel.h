#pragma once

#include "toolkit/PickerPanel.h"

// The souls of the element on show that the player has in stock. A tap puts one into the hero's place, after
// a question, and the player stays here.
class SoulChoosePanel : public PickerPanel {
public:
    SoulChoosePanel(std::string hero, int place);

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& record) override;
    void leave() override;

private:
    void askToWear(const Value& soul) const;

    const std::string _hero; // owned card id
    const int _place; // of his
};
