#pragma once

#include "activities/MarketPanel.h"

// Goods for points, each with a stock that all players share.
class ScoreShopPanel : public MarketPanel {
public:
    static inline Value shopInfo; // by the id of the offer: [sold, bought by the player]
    static inline int score = 0; // the player's points

protected:
    void build() override;
    std::string strip() const override { return "title_e"; }
    std::vector<std::string> tabs() const override { return {"shop_tab1", "shop_tab2", "shop_tab3"}; }
    double tabsX() const override;
    OfferShop::RowMaker row() const override;
    std::vector<Offer> offersOf(int tab) override;
    Ref<BaseController> buy(const Offer& offer, int count) override;

private:
    Ref<QuadText> _score;
};

class ScoreShopView : public OfferView {
public:
    using OfferView::OfferView;

protected:
    void build() override;
};
