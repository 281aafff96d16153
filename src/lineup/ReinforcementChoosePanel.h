#pragma once

#include "toolkit/HeroRow.h"
#include "toolkit/PickerPanel.h"

// The heroes who can take a support place: those who hold one of this kind already, then all who neither fight
// nor support. A button sends one to the place, or takes him away from his own.
class ReinforcementChoosePanel : public PickerPanel {
public:
    // The place has `pos` and `type`.
    explicit ReinforcementChoosePanel(Value place)
        : PickerPanel({.title = "title_choosehero", .width = 580, .height = 550, .leadsTo = "addReinforcementPanel"}),
          _place(std::move(place))
    {
    }

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& hero) override;

private:
    void chooseHero(const Value& hero);
    void deleteHero(const Value& hero);

    const Value _place;
};

class ReinforcementChooseView : public HeroRow {
public:
    ReinforcementChooseView(int dataIndex, Value hero, Action pressed)
        : HeroRow(dataIndex, std::move(hero)), _pressed(std::move(pressed))
    {
    }

protected:
    void build() override;

private:
    Action _pressed;
};
