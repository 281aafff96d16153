#pragma once

#include "hub/OfferShop.h"
#include "toolkit/ListPanel.h"

// Goods for the points that the player wins in the ranked mode.
class PvpFormShopPanel : public ListPanel {
public:
    PvpFormShopPanel() : ListPanel(0, 425) { }

    void hideNotify() override;
    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    void show();
    void showPoints();
    Ref<BaseController> buy(const Offer& offer, int count);

    Ref<OfferShop> _shop;
    Ref<QuadText> _points;
};
