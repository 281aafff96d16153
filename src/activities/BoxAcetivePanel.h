#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"
#include "toolkit/Countdown.h"

class BaseChooser;
class QuadText;

// Lucky boxes, for as long as the event lasts: its hero, what the player has won, the best of his server and
// of all servers, and when the next box is free.
class BoxAcetivePanel : public BasePanel {
public:
    BoxAcetivePanel() : BasePanel(0, 488) { }

    void dataChanged(std::string_view what) override;

    // "1 Day  01:01:01"; nothing when it is over.
    static std::string waitText(int left);

protected:
    void build() override;

private:
    Ref<BaseChooser> addRanking(double x);
    void refresh();
    void countTo(double end);
    void showHero(const Value& card);
    void showTip();
    void tick();
    void open();
    bool isFreeToday() const; // the chance of the day
    double nextBox() const;

    Ref<QuadText> _start, _end, _left, _items, _tip, _name, _rank, _rankOfAll, _points;
    Ref<BaseChooser> _best, _bestOfAll;
    Ref<BaseSprite> _hero;
    Ref<Countdown> _event;
    int _pause = 0; // seconds until it may ask the server again
};

class BoxRankView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};

class BoxTextView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};

// The rules, over the screen.
class BoxHelpPanel : public BasePanel {
public:
    BoxHelpPanel() : BasePanel(0, 0, false) { }

protected:
    void build() override;
};
