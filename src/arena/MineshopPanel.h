#pragma once

#include "arena/MineMode.h"
#include "hub/StockShopPanel.h"

// The shop of the mines, which takes the ore slips that spots have paid. The player says how many he wants.
class MineshopPanel : public StockShopPanel {
public:
    explicit MineshopPanel(const Value& shop, MineMode& mode = MineMode::own);

protected:
    void show() override;
    Ref<BaseController> order(const Offer& offer, int count) override;
    void askForNewGoods() override { sellNewGoods(_mode.newGoods); }
    void enter() override;

private:
    MineMode& _mode;
};

class AcrossMineShopPanel : public MineshopPanel {
public:
    explicit AcrossMineShopPanel(const Value& shop) : MineshopPanel(shop, MineMode::across) { }
};
