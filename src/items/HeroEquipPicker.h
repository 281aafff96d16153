#pragma once

#include "toolkit/PickerPanel.h"

#include <string>

// A list of equipment to which the equipment screen of a hero leads, and its exit back again. It shows what he
// wears, unless a subclass lists something else.
class HeroEquipPicker : public PickerPanel {
public:
    HeroEquipPicker(std::string hero, Look look) : PickerPanel(std::move(look)), _curHeroId(std::move(hero)) { }

protected:
    std::vector<Value> records() override;
    void leave() override;

    const std::string _curHeroId; // owned card id
};
