#pragma once

#include "hub/OfferShop.h"
#include "toolkit/ListPanel.h"

// Goods for gems and silver that open to members who have given much to their guild.
class FamilyShopPanel : public ListPanel {
public:
    FamilyShopPanel() : ListPanel(0, 0) { }

    int myDevote = 0; // what the player has given

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    void init();
    void addHeader();
    void ask();
    void updateMyDevote(const Value& reply);
    std::vector<Offer> offers() const;
    bool refuse(const Offer& offer) const;
    Ref<BaseController> buy(const Offer& offer);

    Ref<OfferShop> _shop;
    Ref<QuadText> _devotion;
    Value _bought = Value::object(); // how often, by offer
};
