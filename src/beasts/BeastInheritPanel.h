#pragma once

#include "beasts/BeastPickers.h"

class BeastBar;

// Passes the experience of one beast on to another. The player picks both, pays, and sees the second one
// grow.
class BeastInheritPanel : public BasePanel {
public:
    BeastInheritPanel() : BasePanel(0, 488) { }

    // What the player has picked, as beast ids or empty; it outlives the trips to the picker.
    static inline std::string upBeast, downBeast; // who gives, who receives
    static inline Value inheritObject, acceptObject; // by beast id: who may no longer do so

protected:
    void build() override;

private:
    struct Slot {
        Ref<BaseSprite> layer;
        Ref<QuadText> level;
        Ref<BeastBar> progress;
    };

    void show();
    Slot addSlot(const std::string& beast, double y, const char* place);
    static void showExp(const Slot& slot, int exp);
    void inherit();
    void catchUp();
    void inheritSuccese(int gain);
    void countUp();

    Slot _up, _down;
    int _shownExp = 0, _addExp = 0, _step = 0; // of the one who receives, while it is counted up
};

// Picks one of the two.
class BeastInheritChooserPanel : public BeastChooserPanel {
public:
    static inline std::string from = "chooseUp"; // or "chooseDown": the place that is filled

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& beast) override;
    void leave() override;
};
