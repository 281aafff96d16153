#pragma once

#include "toolkit/PickerPanel.h"

// The places of a hero for summons: locked ones with their price, open ones, and those that are taken.
class zhaoChoosePanel : public PickerPanel {
public:
    zhaoChoosePanel();

    static inline std::string curHeroId; // owned card id

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& place) override;
};

// Who can take a place of a hero: the summon that has it, and all that are free.
class SummonChoosePanel : public PickerPanel {
public:
    SummonChoosePanel();

    static inline std::string curHeroId; // owned card id
    static inline int num = 0; // the place, from 0

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& summon) override;
    void leave() override;
};
