#pragma once

#include "core/DataModel.h"
#include "toolkit/BaseView.h"
#include "toolkit/PickerPanel.h"

// All scrolls that the player's level has opened, those first that he has learned. A tap on one of these shows
// it; for any other he hears where it can be found.
class ScrollListPanel : public PickerPanel {
public:
    ScrollListPanel();

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& scroll) override;
};

// A scroll with its level and fragments, or with the place where it can be found.
class ScrollListView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;

private:
    void addProgress();
    void addWayToLearn();
    void tellWhereItIs();
    void goThere();

    const Value _scroll = config["id"], _row = DataModel::scrollList[_scroll], _skill = DataModel::skillList[_scroll];
};
