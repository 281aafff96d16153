#pragma once

#include "arena/MineMode.h"
#include "toolkit/BasePanel.h"

class Backdrop;
class Countdown;

// What the hub of the mines and each of their fields show: the hillside, and on the board above it the player's
// figures there.
class MineScreen : public BasePanel {
public:
    explicit MineScreen(MineMode& mode) : BasePanel(0, 488), mode(mode) { }

    void dataChanged(std::string_view what) override;
    void updateText();

protected:
    void build() override;
    virtual void show(); // when the pictures are there
    void addExit(const char* entryPoint);

    MineMode& mode;

    // From the panel's origin, in design units.
    static constexpr Point Middle{0, -2}; // between the board and the bottom bar
    static constexpr double TitleHeight = -456;

private:
    void showWait(int left);

    Ref<Backdrop> _ground;
    Ref<Countdown> _wait;
    Ref<QuadText> _fightsLeft, _waitText, _levels, _gems, _silver;
};
