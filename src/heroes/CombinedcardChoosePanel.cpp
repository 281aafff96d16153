#include "heroes/CombinedcardChoosePanel.h"

#include "core/BusyCards.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/data/SortRows.h"
#include "heroes/CombinedcardNinjaPanel.h"
#include "toolkit/HeroRow.h"

namespace {

constexpr Point MemberMark{210, 0}; // from the middle of a row, in design units

Value fusionCard()
{
    return DataModel::roleCardList[CombinedcardNinjaPanel::_curHeroId];
}

// Marked when the hero is a member already.
class CombinedcardChooseView : public HeroRow {
public:
    using HeroRow::HeroRow;

protected:
    void build() override
    {
        HeroRow::build();
        if (contains(fusionCard()["group"], config["id"]))
            putImage("equip_use", MemberMark.x, MemberMark.y);
    }
};

} // namespace

// Also who is locked, stands in a team or in another fusion card: he can do both. Only support heroes can't.
std::vector<Value> CombinedcardChoosePanel::records()
{
    const Value wanted = DataModel::fateCardList[fusionCard()["card_id"]]["fate"][_index];
    const BusyCards busy;
    std::vector<Value> heroes;
    DataModel::roleCardList.each([&](std::string_view, const Value& hero) {
        if (hero["card_id"].same(wanted) && !busy.supports(hero["id"]))
            heroes.push_back(hero);
    });
    sortRows(heroes, {{"rare", SortBy::NumberDown}, {"level", SortBy::NumberDown}});
    return heroes;
}

Ref<BaseView> CombinedcardChoosePanel::row(int slot, const Value& hero)
{
    const auto choose = [index = _index, id = hero["id"].toInt()] {
        CombinedcardNinjaPanel::getchooser(index, id);
        hub().open("addCombinedcardNinjaPanel");
    };
    return make<CombinedcardChooseView>(slot, hero, choose, OnTap::Nothing);
}

void CombinedcardChoosePanel::leave()
{
    CombinedcardNinjaPanel::list.clear();
    hub().open("addCombinedcardNinjaPanel");
}
