#include "lineup/ReinforcementChoosePanel.h"

#include "core/DataModel.h"
#include "core/Teams.h"
#include "engine/data/SortRows.h"
#include "lineup/ReinforcementController.h"

#include <set>

namespace {

constexpr double ButtonX = 190; // from the middle of a row, in design units

// The place of a supporting card; null when it has none.
Value placeOf(const Value& hero)
{
    Value place;
    for (const Value& support : DataModel::reinforcement.items())
        if (support["card"]["id"].same(hero["id"]))
            place = support["pos"];
    return place;
}

// By `card_id`: nobody is used twice, not even as a second card.
std::set<int> heroesInUse()
{
    std::set<int> heroes;
    for (const Value& support : DataModel::reinforcement.items())
        heroes.insert(support["card"]["card_id"].toInt());
    for (const Value& team : Teams::countTeams.items())
        for (const Value& card : team.items()) {
            heroes.insert(card["card_id"].toInt());
            for (const Value& member : card["group"].items())
                heroes.insert(DataModel::roleCardList[member]["card_id"].toInt());
        }
    return heroes;
}

}

std::vector<Value> ReinforcementChoosePanel::records()
{
    const bool isCommander = _place["type"].same("commander");
    std::vector<Value> heroes = DataModel::roleCardList.items();
    std::erase_if(heroes, [isCommander, used = heroesInUse()](const Value& hero) {
        const bool fits = isCommander ? hero["commander"].toInt() == 1 : !hero["reinforce"].empty();
        return !fits || used.contains(hero["card_id"].toInt());
    });
    sortRows(
        heroes, {{"level", SortBy::NumberDown}, {"card_id", SortBy::NumberDown}, {"evo_level", SortBy::NumberDown}});
    for (const Value& support : DataModel::reinforcement.items())
        if (support["type"].same(_place["type"]) && !support["card"].isNull())
            heroes.insert(heroes.begin(), support["card"]);
    return heroes;
}

Ref<BaseView> ReinforcementChoosePanel::row(int slot, const Value& hero)
{
    return make<ReinforcementChooseView>(
        slot, hero, [this, hero] { placeOf(hero).isNull() ? chooseHero(hero) : deleteHero(hero); });
}

void ReinforcementChoosePanel::chooseHero(const Value& hero)
{
    make<ReinforcementController>()->changeReinforcement(_place, hero["id"]);
}

void ReinforcementChoosePanel::deleteHero(const Value& hero)
{
    make<ReinforcementController>()->deleteReinforcement(placeOf(hero));
}

void ReinforcementChooseView::build()
{
    HeroRow::build();
    const char* button = !placeOf(config).isNull() ? "btn_cancle_c"
        : config["commander"].toInt() == 1         ? "btn_command_c"
                                                   : "btn_reinforce_c";
    PngBtn(ButtonX, 0, button, _pressed);
}
