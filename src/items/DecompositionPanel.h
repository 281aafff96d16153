#pragma once

#include "hub/TouchShield.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/BasePanel.h"

#include <array>

class QuadText;

// Six slots for equipment that nobody needs. It falls apart into iron, for which the shop next door has goods.
class DecompositionPanel : public BasePanel {
public:
    static constexpr int Slots = 6;

    DecompositionPanel() : BasePanel(0, 488) { }

    // Owned ids of the chosen pieces, 0 for an empty slot. They stay while the player looks for another piece.
    static inline std::array<int, Slots> equips{};
    static bool isChosen(const Value& ownedPiece);
    static void takeOut(const Value& ownedPiece);

    struct Way { // of a clip
        Point place; // design units from the panel's origin
        double degrees;
    };

protected:
    void build() override;

private:
    void show();
    void refreshData();
    void addBest();
    void ask(int question);
    void decompose();
    void play(const char* clip, Way (*wayOf)(int slot), const Action& then);
    void tellGain();

    Ref<CustomizeChooser> _slots;
    Ref<QuadText> _iron;
    TouchShield _shield;
    std::vector<int> _breaking; // slots whose pieces fall apart
    int _clips = 0; // that still play
    int _gain = 0;
};

// A slot: a plus sign, or the piece that lies in it. A tap leads to the pieces to choose from.
class DecompositionItemView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
