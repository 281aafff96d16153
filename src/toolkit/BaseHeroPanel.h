#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/ScrollPanel.h"

// A screen that shows one hero of the player, above the strip of all of them.
class BaseHeroPanel : public BasePanel {
public:
    explicit BaseHeroPanel(double x = 0, double y = 0) : BasePanel(x, y) { }

    bool givesWayToItsLike() const override { return true; }
    Value shownNow(const Value& opened) const override { return _scrollPanel ? Value(ScrollPanel::curHeroId) : opened; }

protected:
    void initHeroBlock();
    void setHeroCard(const std::string& heroid); // an owned card id; takes the place of the card before
    // A tap on a hero of the strip calls `picked`, which shows him and hands the row to refreshChooser().
    void addScrollHero(ScrollChooseHeroView::Picked picked, double x = 0, double y = 330);
    // The strip of a screen that shows anybody: `show` runs for the hero of ScrollPanel::curHeroId at once, and
    // again for each whom the player picks.
    void addAllHeroes(Action show);

    // The board with his ten values, behind his card.
    void showValues(const Value& hero);

    Ref<BaseSprite> _heroLayer;
    Ref<ScrollChoosePannel> _scrollPanel;

private:
    Ref<BaseSprite> _values;
};
