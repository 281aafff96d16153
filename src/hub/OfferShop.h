#pragma once

#include "hub/BaseInputPanel.h"
#include "toolkit/BaseChooser.h"

#include <functional>
#include <string>
#include <vector>

class BaseController;

// One thing that a shop sells.
struct Offer {
    Value row; // as the shop's table or reply has it
    Value goods; // the id of what is sold
    std::string name;
    std::string price, icon; // what it costs, and the picture of that money
    int left = -1; // how many the player may still buy; -1: there is no limit
    std::string button = "btn_exchange_c"; // empty: it can't be bought
    std::string picture, rarity; // where the row names its own
};

class OfferShop;

// A row of a shop: the framed goods, name, price, number left, the button, and a stamp once they are sold
// out. A shop with more to say derives its own row and adds lines in build().
class OfferView : public BaseView {
public:
    OfferView(OfferShop& shop, int slot, Offer offer) : BaseView(slot, offer.row), offer(std::move(offer)), _shop(shop)
    {
    }

    const Offer offer;

protected:
    void build() override;

private:
    void addFrame();
    void addPrice();
    void addNumberLeft();
    void addButton();

    OfferShop& _shop;
};

// Asks how many of an offer the player wants. A shop that refuses counts for its own reasons derives from
// it and replaces refusal().
class OfferInputPanel : public BaseInputPanel {
public:
    explicit OfferInputPanel(const Offer& offer) : BaseInputPanel(offer.row), _name(offer.name) { }

    std::function<void(int count)> ordered; // set by the shop

protected:
    std::string info() const override { return _name; }
    void order(int count) override
    {
        const Ref<OfferInputPanel> alive(this); // the order closes it
        ordered(count);
    }

private:
    std::string _name;
};

// The offers of a shop, in a panel or a tab. Title, tabs, balance and exit are the shop's own; it tells the
// list what it sells, and what a tap on a button does. Of these steps only `buy` must be there:
//
//     _shop = make<OfferShop>(OfferShop::Look());
//     _shop->offers = [] { return ...; };
//     _shop->refuse = [](const Offer& offer) { return offer.left == 0 && tell(SoldOut); };
//     _shop->question = [](const Offer&) { return getText(ReallyExchange); };
//     _shop->askCount = [](const Offer& offer) { return make<OfferInputPanel>(offer); };
//     _shop->buy = [](const Offer& offer, int count) {
//         auto arena = make<ArenaController>();
//         arena->getEquipArena(offer.row["id"], count);        // the controller stores the goods
//         return arena;
//     };
//     put(_shop, 0, -224);                 // the middle of the upper edge
//     _shop->refresh();
//     _list = _shop->list;                 // of a ListPanel: the rows slide in and out
//
// After the reply the dialog closes and the rows are made anew, on their page and at their place. After a
// refusal everything stands as before. A lost reply closes the dialog: it may be paid for. A panel closes the dialog
// before it hides: closeDialog().
class OfferShop : public BaseSprite {
public:
    struct Look {
        double pitch = 113; // of the rows, in design units
        int rowsOnPage = 8; // 0: one page, without a footer
        double height = 550; // of the window
        std::string ground = "point_bg"; // behind a row
        std::string left; // the label before the number left
        std::string soldOut; // the stamp
        Point footer = {0, 24}; // from the middle of the window's lower edge
    };
    using RowMaker = std::function<Ref<OfferView>(OfferShop& shop, int slot, const Offer& offer)>;

    explicit OfferShop(Look look, RowMaker row = rowsOf<OfferView>());

    std::function<std::vector<Offer>()> offers; // in their order
    std::function<bool(const Offer& offer)> refuse; // true: it has told the player why
    std::function<std::string(const Offer& offer)> question; // of a yes/no box
    std::function<Ref<OfferInputPanel>(const Offer& offer)> askCount; // null: one at a time
    // Sends the order and answers its controller, or null when it refuses this count.
    std::function<Ref<BaseController>(const Offer& offer, int count)> buy;
    bool closesFirst = false; // the dialog goes before the order is sent

    Ref<BaseChooser> list;
    const Look look;

    void refresh();
    void closeDialog();
    void tapped(Offer offer); // the button of a row

    // What the rows of a table offer when each has no more to say than `toId`, `cost` and `sequence`, the order.
    static std::vector<Offer> offersOf(std::vector<Value> rows, const std::string& icon);

    // `overTime` -1 is never over.
    static bool isOnSale(const Value& row);

    // make<OfferShop>(look, OfferShop::rowsOf<HonorShopView>())
    template <class View>
    static RowMaker rowsOf()
    {
        return [](OfferShop& shop, int slot, const Offer& offer) -> Ref<OfferView> {
            return make<View>(shop, slot, offer);
        };
    }

protected:
    void build() override;
    void disposing() override;

private:
    void ask(const Offer& offer);
    void order(const Offer& offer, int count);

    RowMaker _row;
    std::vector<Offer> _offers;
    Ref<OfferInputPanel> _dialog;
};
