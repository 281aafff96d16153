#include "heroes/HeroChoosePanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "heroes/FormWay.h"

#include <algorithm>

namespace {

// What a hero's row says.
enum State { LevelTooLow = 10064, HeroesMissing = 10195, ItemsMissing = 10196, SilverMissing = 10010, Ready = 10134 };

constexpr Rectangle StateBox{-90, -10, 360, 48}; // below the name, which may be long
constexpr double StateSize = 26;
constexpr Colour Green = 0x5cff5c, Red = 0xff0001;

constexpr int GuidedHero = 40009; // evolves in the tutorial
constexpr int PickStep = 31;

State stateOf(const CardObject& hero, const BusyCards& busy)
{
    if (hero.level < evolutions.neededLevel(hero))
        return LevelTooLow;
    const auto anyShort = [&](const char* column, auto held) {
        bool isShort = false;
        evolutions.costs(hero, column).each([&](std::string_view id, const Value& needed) {
            isShort |= held(id) < needed.toInt();
        });
        return isShort;
    };
    if (anyShort(evolutions.heroes, [&](std::string_view id) { return evolutions.getHeroCount(hero, id, busy); }))
        return HeroesMissing;
    if (anyShort(evolutions.items, [](std::string_view id) { return DataModel::roleItemList[id]["num"].toInt(); }))
        return ItemsMissing;
    const int silver = evolutions.costs(hero, "evoCost").toInt();
    return covers(DataModel::userObject->gold(), silver) ? Ready : SilverMissing;
}

// Who lacks only silver counts as ready.
bool isReady(const CardObject& hero, const BusyCards& busy)
{
    const State state = stateOf(hero, busy);
    return state == Ready || state == SilverMissing;
}

std::vector<Value> heroesWithNextForm(const FormWay& way)
{
    std::vector<Value> heroes = DataModel::roleCardList.items();
    std::erase_if(heroes, [&](const Value& hero) { return way.nextForm(*hero.as<CardObject>()).isNull(); });
    return heroes;
}

} // namespace

std::vector<Value> HeroChoosePanel::records()
{
    _busy.emplace();
    std::vector<Value> heroes = heroesWithNextForm(evolutions);
    std::erase_if(heroes, [](const Value& hero) { return !hero["isEvo"].isSet(); });
    if (stage().isInGuide)
        std::ranges::stable_partition(
            heroes, [](const Value& hero) { return hero["card_id"].same(GuidedHero) && hero["place"].toInt() != -1; });

    const auto others = std::ranges::stable_partition(
        heroes, [&](const Value& hero) { return isReady(*hero.as<CardObject>(), *_busy); });
    // Compared as text: level 9 stands before level 10.
    std::ranges::stable_sort(others, std::greater(),
        [](const Value& hero) { return std::pair(hero["sort_priority"].text(), hero["level"].text()); });
    return heroes;
}

Ref<BaseView> HeroChoosePanel::row(int slot, const Value& hero)
{
    return make<HeroChooseView>(slot, hero, *_busy);
}

HeroChooseView::HeroChooseView(int dataIndex, const Value& hero, const BusyCards& busy)
    : HeroRow(dataIndex, hero,
        [hero] {
            hub().open("addEvolutionPannel", hero["id"]);
            if (stage().guideStep == PickStep)
                hub().addGameMask(PickStep + 1);
        }),
      _state(stateOf(*hero.as<CardObject>(), busy))
{
}

void HeroChooseView::build()
{
    HeroRow::build();
    addShadowedText(StateBox, getText(_state), StateSize, _state == Ready ? Green : Red, "right");
}

std::vector<Value> tupoHeroChoosePanel::records()
{
    return heroesWithNextForm(breakthroughs);
}

Ref<BaseView> tupoHeroChoosePanel::row(int slot, const Value& hero)
{
    return make<HeroRow>(slot, hero, [hero] { hub().open("addTupoPanel", hero["id"]); });
}
