#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/ScrollPanel.h"

// A screen that shows one hero of the player, above the strip of all of them.
class BaseHeroPanel : public BasePanel {
public:
    explicit BaseHeroPanel(double x = 0, double y = 0) : BasePanel(x, y) {}

protected:
    void initHeroBlock();
    void setHeroCard(const std::string& heroid);    // an owned card id; takes the place of the card before
    // A tap on a hero of the strip calls `picked`, which shows him and hands the row to refreshChooser().
    void addScrollHero(ScrollChooseHeroView::Picked picked, double x = 0, double y = 330);

    Ref<BaseSprite> _heroLayer;
    Ref<ScrollChoosePannel> _scrollPanel;
};
