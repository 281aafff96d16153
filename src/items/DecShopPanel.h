#pragma once

#include "hub/OfferShop.h"
#include "toolkit/ListPanel.h"

// The iron shop: goods that are there a few times each, until new ones come or the player pays for new ones.
class DecShopPanel : public ListPanel {
public:
    // `shop` is what the server tells about it: `config`, its offers, and `allExchange`, how often the player
    // has taken each thing.
    explicit DecShopPanel(const Value& shop);

protected:
    void build() override;

private:
    void show();
    void refresh(bool isShort); // the iron; much of it is shortened
    std::vector<Offer> offers() const;
    Ref<BaseController> buy(const Offer& offer);
    void refreshShop();

    const Value _rolebag;
    Value _allExchange; // counts by item id
    Ref<OfferShop> _shop;
    Ref<QuadText> _iron;
};
