#pragma once

#include "arena/MineScreen.h"

// The hub of the mines: a wheel of four carts, each of which leads to the field of its grade. From here the player
// also leaves the spot that he holds, reads how past fights went, and goes to the shop.
class MinePanel : public MineScreen {
public:
    explicit MinePanel(MineMode& mode = MineMode::own) : MineScreen(mode) { }

protected:
    void show() override;

private:
    void addWheel();
};

// The same between servers, with the leagues in which they fight and the ranking of the week.
class AcrossMinePanel : public MinePanel {
public:
    AcrossMinePanel() : MinePanel(MineMode::across) { }

protected:
    void show() override;
};
