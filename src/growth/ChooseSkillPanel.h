#pragma once

#include "toolkit/PickerPanel.h"

// All skills that a hero may have in one of his places (see SkillPlace). The player puts another one in,
// or takes a scroll off. The list stays as it is until he leaves.
class ChooseSkillPanel : public PickerPanel {
public:
    ChooseSkillPanel(Value hero, std::string place, Value records);

protected:
    void build() override;
    std::vector<Value> records() override { return _records.items(); }
    Ref<BaseView> row(int slot, const Value& record) override;
    void leave() override;

private:
    Value _hero;
    std::string _place;
    Value _records;
};
