#pragma once

#include "hub/TouchShield.h"
#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"
#include "toolkit/PickerPanel.h"

#include <array>

class CustomizeChooser;
class QuadText;

// Two to five souls of one rank become a new one, for silver. A touch on a place offers the souls that may
// go there.
class ResolveSyntheticPanel : public BasePanel {
public:
    ResolveSyntheticPanel() : BasePanel(0, 488) { }

    // The soul in each of the five places, or null. It lasts while the player picks the next one.
    static inline std::array<Value, 5> SouArr;

    static void openEmpty(); // opens the screen without souls
    static int placedSouls();
    static int ranks(); // the one rank of the souls placed; 0: there are none

protected:
    void build() override;

private:
    void show();
    void refreshSynthetic(); // the places and the price
    void askToMerge();
    void merge(const Value& fields);
    void resolvecallback(const Value& reply);

    Ref<CustomizeChooser> _places;
    Ref<QuadText> _price;
    TouchShield _shield;
};

// A place for a soul to merge.
class ResolveSyntheticView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};

// The souls that may go into a place, one row for each that the player has left. All that merge have the same
// rank.
class ResSyntheticChoosePanel : public PickerPanel {
public:
    explicit ResSyntheticChoosePanel(int place);

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& record) override;

private:
    bool fits(const Value& soul) const;

    const int _place;
    bool _isPicked = false;
};
