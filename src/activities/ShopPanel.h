#pragma once

#include "activities/MarketPanel.h"

// Equipment, items, boxes and jewels, for gems, silver or other items.
class ShopPanel : public MarketPanel {
public:
    // `kind` names the tab that shows first; any other text means the first one.
    explicit ShopPanel(std::string kind) : _firstKind(std::move(kind)) { }

    void dataChanged(std::string_view what) override;

protected:
    void build() override;
    std::string strip() const override { return "title_eShop"; }
    std::vector<std::string> tabs() const override { return {"shop_tab1", "shop_tab2", "shop_tab3", "shop_tab4"}; }
    OfferShop::RowMaker row() const override;
    std::vector<Offer> offersOf(int tab) override;
    Ref<BaseController> buy(const Offer& offer, int count) override;

private:
    const std::string _firstKind;
};

class ShopView : public OfferView {
public:
    using OfferView::OfferView;

    // How many the player has bought, by the id of the offer; null before the first reply.
    static inline Value allExchange;
};

// Asks how many to buy.
class ShopInputPanel : public OfferInputPanel {
public:
    using OfferInputPanel::OfferInputPanel;

protected:
    int refusal(double count) const override;
};
