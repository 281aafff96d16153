#pragma once

#include "toolkit/ListPanel.h"
#include "toolkit/QuadText.h"

// Gems and month cards for real money, and how far it is to the next VIP level.
class RechargePanel : public ListPanel {
public:
    RechargePanel() : ListPanel(0, 470) { }

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    double addVipLine(); // answers where the list may begin
    void refresh();
    std::vector<Value> getData() const;

    std::vector<Ref<QuadText>> _vipLine; // and its shadow; none for reviewers
};

class RechargeView : public BaseView {
public:
    using BaseView::BaseView;

    static void pay(const Value& row); // in the way that the edition has

protected:
    void build() override;

private:
    void write(const Rectangle& box, const std::string& text, Colour colour = White, double size = 26,
        const std::string& hAlign = "left");
    int daysLeft() const; // of a month card that still runs
};
