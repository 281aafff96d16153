#pragma once

#include "toolkit/BasePanel.h"

#include <array>

class Backdrop;

// The lobby of the tower: how many tries the player has had and has left, how far he has come, and his place among
// all climbers. He goes in from here, or looks at the ranking.
class WorldwarMainPanel : public BasePanel {
public:
    WorldwarMainPanel() : BasePanel(0, 425) { }

    void dataChanged(std::string_view what) override;
    void updateText();

protected:
    void build() override;

private:
    void show();
    void enter();

    Ref<Backdrop> _ground;
    std::array<Ref<QuadText>, 5> _figures;
};

// Before a climb the player chooses the first of its blessings, which is free.
class worldwarInitBuffPanel : public BasePanel {
public:
    worldwarInitBuffPanel() : BasePanel(0, 488) { }

protected:
    void build() override;

private:
    void show();

    Ref<Backdrop> _ground;
};
