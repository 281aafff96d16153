#pragma once

#include "toolkit/PickerPanel.h"

// All sigils that nobody wears, the best first. The player marks one and confirms: it goes into a place of
// his hero. A hero wears only one of each kind.
class ChangeSigilPanel : public PickerPanel {
public:
    ChangeSigilPanel(std::string hero, int place);

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& sigil) override;
    void leave() override; // confirms the choice, where there is one

private:
    void choose(int sigil);

    const std::string _hero;
    const int _place;
    int _chosen = 0; // SigilObject id
};
