#pragma once

#include "toolkit/ScrollPanel.h"

// A summon in a strip.
class summonListView : public ScrollHeroView {
public:
    using ScrollHeroView::ScrollHeroView;

protected:
    std::string rarity() const override;
    std::string portrait() const override;
};

// A summon that the player can pick. `picked` runs when he taps one that is not chosen already.
class ScrollChooseSummonView : public summonListView {
public:
    using Picked = std::function<void(const ScrollChooseSummonView& row)>;

    ScrollChooseSummonView(int dataIndex, Value config, Picked picked)
        : summonListView(dataIndex, std::move(config)), _picked(std::move(picked))
    {
    }

protected:
    void build() override;

private:
    Picked _picked;
};

// The strip of all summons of the player. One of them is chosen and marked.
class summonScrollPanel : public ScrollPanel {
public:
    // Owned id of the summon that the summon screens show; it outlives them.
    static inline std::string curID;
    static Value curSummon();

    explicit summonScrollPanel(ScrollChooseSummonView::Picked picked, double x = 0, double y = 0);

    void setItems(const Value& itemList) override; // in their own order
    // Chooses the summon of a row, and shows all of them as they are now. The page stays.
    void refreshChooser(const BaseView* row = nullptr) override;
};
