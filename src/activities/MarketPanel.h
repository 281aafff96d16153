#pragma once

#include "activities/MarkedTabs.h"
#include "hub/OfferShop.h"
#include "toolkit/ListPanel.h"

// A shop with tabs in its title bar, and five offers on each page. It hears when the server has told anew what is
// left of them: dataChanged("market").
class MarketPanel : public ListPanel {
public:
    MarketPanel() : ListPanel(0, 488) { }

    void dataChanged(std::string_view what) override;
    bool staysOpen() const override { return true; }
    void hideNotify() override;

protected:
    void build() override;

    // --- The steps of a shop.
    virtual std::string strip() const = 0; // behind the tabs
    virtual std::vector<std::string> tabs() const = 0; // their pictures
    virtual double tabsX() const { return 0; } // their middle
    virtual OfferShop::RowMaker row() const = 0;
    virtual std::vector<Offer> offersOf(int tab) = 0;
    virtual Ref<BaseController> buy(const Offer& offer, int count) = 0;

    Ref<OfferShop> _shop;
    Ref<MarkedTabs> _tabs;

private:
    void showTab();
};
