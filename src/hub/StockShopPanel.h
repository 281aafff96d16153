#pragma once

#include "hub/OfferShop.h"
#include "hub/PurchaseQuestion.h"
#include "toolkit/ListPanel.h"

// A shop whose goods are there a few times each, until new ones come or the player pays for new ones. Above them
// stands how much he can spend. A shop derives from it and says how it takes an order:
//
//     class DecShopPanel : public StockShopPanel { ... };
//
// Where the reply to an order got lost, the shop opens anew: it may be paid for.
class StockShopPanel : public ListPanel {
public:
    struct Look {
        int money; // the item that is spent
        int tooLittle; // the text when there is not enough of it
        std::string set; // its pictures
        const char* exit; // an entry point
        std::string title, balance, renewal; // captions: of the shop, of the player's money, of the line on new goods
        std::string refresh, left, soldOut, icon;
        int mostInFull = INT32_MAX; // more money than that is shown in ten thousands, until something is bought
    };
    // `shop` is what the server tells about it: `config`, its offers, and `allExchange`, how often the player has
    // taken each thing.
    StockShopPanel(Look look, const Value& shop);

    bool givesWayToItsLike() const override { return true; }
    void dataChanged(std::string_view what) override;

protected:
    void build() override;
    virtual void show(); // when the pictures are there
    // Sends the order. Its reply holds `award` when the player got something.
    virtual Ref<BaseController> order(const Offer& offer, int count) = 0;
    virtual void askForNewGoods() = 0; // the button has been pressed
    virtual void enter() = 0; // asks the server, whose reply opens the shop
    void sellNewGoods(Purchase purchase);

    Ref<OfferShop> _shop;

private:
    void addPlates();
    std::vector<Offer> offers() const;
    bool refuse(const Offer& offer) const;
    void take(const Offer& offer, int count, const Value& reply);
    int money() const;
    void showMoney();

    const Look _look;
    const Value _offers;
    Value _taken; // counts by item id
    int _mostInFull;
    Ref<QuadText> _money;
};
