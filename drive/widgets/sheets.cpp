#include "core/DataModel.h"
#include "core/Stage.h"
#include "drive/Widgets.h"
#include "engine/display/Image.h"
#include "hub/OfferShop.h"
#include "toolkit/FightLog.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/InfoSheet.h"
#include "toolkit/TabStrip.h"

namespace {

constexpr Point MiddleOfPanel{320, 488};

const WidgetScene sheet("sheet", [](GameLayer& layer) {
    auto sheet = layer.put(make<InfoSheet>(), MiddleOfPanel.x, MiddleOfPanel.y);
    sheet->putText(-232, -168, "Warm Hands", White);
    sheet->putText(-232, -105, "Attack");
    sheet->putText(60, -105, "+12", InfoSheet::GainColour);
    sheet->putCloseButton("btn_sure_a");
});

// Everything in the bag; the third tab is open.
class Tab : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage("bag_title_" + config["icon"].text());
    }
};
const WidgetScene tabs("tabs", [](GameLayer& layer) {
    const auto strip = layer.put(make<TabStrip>(rowsOf<Tab>(), [](int) {}), MiddleOfPanel.x, 180);
    std::vector<Value> records;
    for (const char* icon : {"card", "equip", "summon", "debris", "scroll"})
        records.push_back(Value::object({{"icon", icon}}));
    strip->setTabs(std::move(records));
    strip->show(2);
    strip->blinkRight(true);
});

class Reports : public BaseSprite {
protected:
    void build() override
    {
        BaseSprite::build();
        _art = assets().hold({"pvpForm"}, whileAlive(this, [this] {
            Value lines = Value::list();
            for (const char* rival : {"Bellwether", "Low Tide", "Old Ferry"})
                lines.push(std::string("You beat ") + rival + " and climbed to place 12.");
            FightLog::open(*this, lines, "bg_fightInfo");
        }));
    }

private:
    AssetHold _art;
};
const WidgetScene reports(
    "fight-log", [](GameLayer& layer) { layer.put(make<Reports>(), MiddleOfPanel.x, MiddleOfPanel.y); });

// The honour shop's goods. The second is sold out, the third can't be bought.
const WidgetScene shop("offers", [](GameLayer& layer) {
    OfferShop::Look look;
    look.left = "dec_num";
    look.soldOut = "dec_shou";
    const auto shop = make<OfferShop>(look);
    shop->offers = [] {
        std::vector<Offer> offers;
        for (const Value& row : DataModel::gloryShop.items()) {
            Offer offer{row, row["toId"], row["name"].text(), row["cost"].text(), "honor"};
            offer.left = offers.empty() ? -1 : static_cast<int>(offers.size()) - 1;
            if (offers.size() == 2)
                offer.button.clear();
            offers.push_back(offer);
        }
        return offers;
    };
    shop->question = [](const Offer& offer) { return "Buy " + offer.name + "?"; };
    shop->askCount = [](const Offer& offer) { return make<OfferInputPanel>(offer); };
    shop->buy = [](const Offer& offer, int count) {
        stage().addMsgBoxWarnPanel("You ordered " + std::to_string(count) + " x " + offer.name + ".", Toast::Fading);
        return nullptr;
    };
    shop->closesFirst = true;
    layer.put(shop, MiddleOfPanel.x, 180);
    shop->refresh();
});

} // namespace
