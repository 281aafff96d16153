#include "toolkit/BaseHeroPanel.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "engine/display/Image.h"
#include "toolkit/GameCard.h"
#include "toolkit/QuadText.h"

namespace {

// In design units.
constexpr Point CardPlace{-135, -90};
constexpr double StripRise = 5;

constexpr Point ValueBoard{0, 0};
constexpr double CardBesideValues = 0.8; // scale
constexpr double LeftValues = -60, RightValues = 100;
constexpr double ValueHeights[] = {13, 42, 70, 99, 127};
constexpr Colour Green = 0x00ff00;

// The names on the board, column by column.
constexpr const char* LeftAttributes[] = {"tenacity", "avoid_value", "atk", "skill_atk", "magic_atk"};
constexpr const char* RightAttributes[] = {"hit_value", "crit_value", "def", "skill_def", "magic_def"};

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

void BaseHeroPanel::addAllHeroes(Action show)
{
    addScrollHero([this, show](const ScrollChooseHeroView& row) {
        _scrollPanel->refreshChooser(&row);
        show();
    });
    _scrollPanel->setItems(DataModel::roleCardList);
    _scrollPanel->refreshChooser();
    show();
}

void BaseHeroPanel::showValues(const Value& hero)
{
    if (!_values) {
        _values = make<BaseSprite>();
        addChildAt(_values, indexOf(_heroLayer.get()));
        _heroLayer->setScale(CardBesideValues);
        relocate(*_heroLayer, CardPlace.x * (1 - CardBesideValues), CardPlace.y * (1 - CardBesideValues));
    }
    _values->disposeChildren();
    _values->putImage("equip_show_bg", ValueBoard.x, ValueBoard.y);
    const auto show = [&](const char* attribute, double x, double y) {
        _values->put(make<QuadText>(std::to_string(shownAttribute(hero, attribute)), 28, Green, 300, 30, "left"), x, y);
    };
    for (std::size_t line = 0; line < std::size(ValueHeights); ++line) {
        show(LeftAttributes[line], LeftValues, ValueHeights[line]);
        show(RightAttributes[line], RightValues, ValueHeights[line]);
    }
}
