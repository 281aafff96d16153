#include "heroes/Combinedduihuan.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "heroes/EvolutionController.h"
#include "toolkit/GameCard.h"

namespace {

constexpr int NothingBetter = 10063; // text
constexpr double CardScale = 0.8;

} // namespace

Value Combinedduihuan::card() const
{
    return DataModel::roleCardList[_curHero];
}

// The row of the better card; null when there is none.
Value Combinedduihuan::target() const
{
    return DataModel::cardList[DataModel::cardList[card()["card_id"]]["groupEvo"][0]];
}

TransformPanel::Side Combinedduihuan::before()
{
    return side(GameCard::of(card()), card()["card_id"], card()["name"]);
}

TransformPanel::Side Combinedduihuan::after()
{
    const Value better = target();
    return better.isNull() ? Side() : side(make<GameCard>(better["id"].text()), better["id"], better["name"]);
}

// Its level and its members stay, so only the factor tells what the exchange is worth.
TransformPanel::Side Combinedduihuan::side(const Ref<GameCard>& picture, const Value& cardId, const Value& name) const
{
    picture->setScale(CardScale);
    return {picture,
        {{"LV : ", card()["level"].text()}, {"name ： ", name.text()},
            {"coefficient : ", DataModel::fateCardList[cardId]["upPercent"].text()}}};
}

std::vector<Material> Combinedduihuan::materials()
{
    return itemMaterials(DataModel::cardList[card()["card_id"]]["groupItem"]);
}

std::string Combinedduihuan::refusal()
{
    return target().isNull() ? getText(NothingBetter) : "";
}

Ref<BaseController> Combinedduihuan::send()
{
    const auto controller = make<EvolutionController>();
    controller->callback = whileAlive(this, [this] { costItemAndFlushPanel(); });
    controller->zuheevolution(_curHero);
    return controller;
}

void Combinedduihuan::leave()
{
    hub().open("addNinjaPanel");
}
