#include "toolkit/BaseHeroPanel.h"

#include "core/DataModel.h"
#include "toolkit/GameCard.h"

namespace {

// In design units.
constexpr Point CardPlace{-135, -90};
constexpr double StripRise = 5;

} // namespace

void BaseHeroPanel::initHeroBlock()
{
    _heroLayer = put(make<BaseSprite>());
}

void BaseHeroPanel::setHeroCard(const std::string& heroid)
{
    _heroLayer->disposeChildren();
    _heroLayer->put(GameCard::of(DataModel::roleCardList[heroid]), CardPlace.x, CardPlace.y);
}

void BaseHeroPanel::addScrollHero(ScrollChooseHeroView::Picked picked, double x, double y)
{
    _scrollPanel = make<ScrollChoosePannel>(heroRows(std::move(picked)), x, y - StripRise);
    addChild(_scrollPanel);
}
