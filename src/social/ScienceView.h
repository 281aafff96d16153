#pragma once

#include "hub/OfferShop.h"
#include "social/MainCityView.h"

// What a member gives to his country, and what he gets for it: silver in four sizes, and the country's shop.
class ScienceView : public NationPage {
public:
    using NationPage::NationPage;

protected:
    void build() override;

private:
    void showTab(int tab);
    void showGifts(BaseSprite& content);
    void showShop(BaseSprite& content);
    void donateHandler(int size);

    Ref<BaseSprite> _content;
};
