#pragma once

#include "hub/OfferShop.h"
#include "social/NationPage.h"

// What a member gives to his country, and what he gets for it: a tab for gifts, and one for the country's shop.
class ScienceView : public NationPage {
public:
    using NationPage::NationPage;

protected:
    void build() override;

private:
    void showTab(int tab);

    Ref<BaseSprite> _content; // the tabs, and what the chosen one shows
};

// Silver for the country, in four sizes.
class DonateView : public BaseSprite {
public:
    explicit DonateView(Value countryId) : _countryId(std::move(countryId)) { }

protected:
    void build() override;

private:
    void donateHandler(int tier);

    const Value _countryId;
};

// What the country sells for contribution. An offer that ends meanwhile stays until the tab is opened anew.
class NationalShopView : public BaseSprite {
protected:
    void build() override;
};

class NationalShopInputPanel : public OfferInputPanel {
public:
    using OfferInputPanel::OfferInputPanel;

protected:
    std::string info() const override { return BaseInputPanel::info(); } // the offer may have a name of its own
};
