#pragma once

#include "hub/StockShopPanel.h"

// The iron shop.
class DecShopPanel : public StockShopPanel {
public:
    explicit DecShopPanel(const Value& shop);

protected:
    void show() override;
    Ref<BaseController> order(const Offer& offer, int count) override;
    void askForNewGoods() override;
    void enter() override;
};
