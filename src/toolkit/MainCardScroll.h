#pragma once

#include "toolkit/ScrollContainer.h"

// A place of the team in the carousel: a hero, or an empty frame.
class CardView : public BaseView {
public:
    using BaseView::BaseView;

    double depthValue = 0; // how far from the middle

protected:
    void build() override;
};

// The row of cards. The nearer to the middle, the larger and the more in front.
class MainCardChooser : public BaseChooser {
public:
    using BaseChooser::BaseChooser;

    virtual void setCards();

protected:
    void build() override;
    void setItem(int slot, const Value& config) override;
};

// The current team as an endless carousel. A flick sends it round; it slows down and comes to rest
// with a card in the middle. A tap on a hero opens his screen.
class MainCardScroll : public ScrollTargetContainer {
public:
    explicit MainCardScroll(int curTeam);

protected:
    void build() override;
    void moveOnX(const Touch& touch) override;
    void endOnX(const Touch&) override { } // it coasts on
    void onUpdate() override;

private:
    static std::vector<Value> cardsOf(int team);

    int _shownTeam;
    int _length = 0; // of the ring, without the copies at both ends
    double _turned = 0; // since the last flip sound
};
