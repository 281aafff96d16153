#pragma once

#include "items/BagRow.h"
#include "toolkit/ListPanel.h"

#include <array>
#include <functional>

class TabStrip;

// The bag: everything that the player owns and nobody wears, in eight tabs. Items are used from here, heroes
// and summoned friends are locked, and a button leads to the sale of what the tab shows.
class BagPanel : public ListPanel {
public:
    // The tabs in their order. The value of the entry point is the place of one.
    static constexpr std::array<const char*, 8> bagTypeList{
        "card", "equip", "summon", "debris", "scroll", "package", "other", "jewel"};

    explicit BagPanel(int category = 0) : ListPanel(0, 488), _curArean(category) { }

    void hideNotify() override;
    void dataChanged(std::string_view what) override;
    Value shownNow(const Value&) const override { return _curArean; }

protected:
    void build() override;

private:
    void refreshScrollPannel(int index);
    void setGroupItem(); // lists the tab anew, on its page
    void useItem(const Value& stack);
    void openDialog(Ref<BaseSprite> dialog, double y);

    int _curArean; // the place of the tab
    Ref<TabStrip> _tabs;
    Ref<GameButton> _sell;
    Ref<BaseSprite> _dialog; // at most one, over the rows
};

// A tab.
class BagAreaView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};

// Something in the bag, with what it sells for, or how far a jewel has grown.
class ItemView : public BagRow {
public:
    using Use = std::function<void(const Value& stack)>;

    ItemView(int dataIndex, Value config, Use use) : BagRow(dataIndex, std::move(config)), _use(std::move(use)) { }

protected:
    void build() override;

private:
    void addLock(void (*toggle)(const Value& owned));
    void addJewelLines();
    void addCount();

    Use _use;
};
