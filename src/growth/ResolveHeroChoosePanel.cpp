#include "growth/ResolveHeroChoosePanel.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Hub.h"
#include "engine/data/SortRows.h"
#include "toolkit/HeroRow.h"

std::vector<Value> ResolveHeroChoosePanel::records()
{
    std::vector<Value> heroes = DataModel::roleCardList.items();
    std::erase_if(heroes, isFusionCard);
    sortRows(heroes, {{"rare", SortBy::NumberDown}});
    return heroes;
}

Ref<BaseView> ResolveHeroChoosePanel::row(int slot, const Value& hero)
{
    return make<HeroRow>(
        slot, hero, [hero] { hub().open("ninjaNewSoul", hero["id"]); }, OnTap::Nothing);
}
