#pragma once

#include "hub/OfferShop.h"
#include "toolkit/ListPanel.h"

// Goods for the honour that the arena pays.
class HonorShopPanel : public ListPanel {
public:
    HonorShopPanel() : ListPanel(0, 488) { }

protected:
    void build() override;

private:
    void setHonorText();
    Ref<BaseController> buy(const Offer& offer);

    Ref<QuadText> _honour;
};
