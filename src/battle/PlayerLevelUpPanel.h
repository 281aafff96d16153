#pragma once

#include "toolkit/InfoSheet.h"

// Tells what a new level has brought: energy, and more room for things and heroes.
class PlayerLevelUpPanel : public InfoSheet {
public:
    PlayerLevelUpPanel(int raw_level, int new_level) : _before(raw_level), _now(new_level) { }

protected:
    void build() override;

private:
    void addRow(int row, const std::string& label, int before, const std::string& change);

    int _before, _now;
};
