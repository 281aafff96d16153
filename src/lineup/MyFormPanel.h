#pragma once

#include "lineup/FormationScreen.h"
#include "toolkit/ScrollContainer.h"

// The cards of the formations, one at a time. It tells which one the player sees, while he drags already:
// as soon as more than half of another one is in view.
class ScrollFormContainer : public ScrollTargetContainer {
public:
    ScrollFormContainer(
        Ref<BaseChooser> cards, double width, double height, Action touchFun, std::function<void(int index)> endFun);

protected:
    void moveOnX(const Touch& touch) override;
    void endOnX(const Touch& touch) override;

private:
    double lastX() const { return -itemWidth * (static_cast<int>(scrollItem->viewList.size()) - 1); }

    std::function<void(int)> _endFun;
};

// The player's four formations. He leafs through them and opens those that are not locked.
class MyFormPanel : public FormationScreen {
public:
    using FormationScreen::FormationScreen;

protected:
    void init() override;
    void refresh() override;
    void exit() override;

private:
    void refreshScrollPannel(int index);
    void refreshForm();
    void initBtn();
    void initPanel();

    Ref<BaseChooser> _cards;
    Ref<ScrollFormContainer> _pager;
    Ref<BaseSprite> _shown; // what belongs to the formation in view, besides its card
};
