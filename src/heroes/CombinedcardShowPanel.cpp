#include "heroes/CombinedcardShowPanel.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "toolkit/GameButton.h"

namespace {

constexpr double CardShift = 135; // to the middle, above the values

} // namespace

void CombinedcardShowPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "zu_shuxing", .leadsTo = "addNinjaPanel"});
    initHeroBlock();
    addScrollHero([this](const ScrollChooseHeroView& row) {
        if (isFusionCard(row.config))
            refresh(row.config, &row);
    });
    _scrollPanel->setItems(DataModel::roleCardList);
    refresh(DataModel::roleCardList[ScrollPanel::curHeroId]);
    relocate(*_heroLayer, CardShift);
}

void CombinedcardShowPanel::refresh(const Value& card, const BaseView* row)
{
    setHeroCard(card["id"].text());
    showValues(card);
    _scrollPanel->refreshChooser(row);
}
