#include "beasts/ZhaojinjiePanel.h"

#include "beasts/SummonController.h"
#include "beasts/summonCard.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/SummonObject.h"

namespace {

enum Text { LastForm = 10063, Level = 10132 };

constexpr double CardScale = 0.8;

} // namespace

ZhaojinjiePanel::ZhaojinjiePanel(std::string summon)
    : TransformPanel({.title = "850", .button = "zhao_shengjie", .isWholeButton = true, .isLocked = true}),
      _summon(std::move(summon))
{
}

Value ZhaojinjiePanel::summon() const
{
    return DataModel::rolesummonlist[_summon];
}

int ZhaojinjiePanel::nextLevel() const
{
    return summon()["summon_evo_level"].toInt() + 1;
}

Value ZhaojinjiePanel::nextForm() const
{
    const Value forms = DataModel::summonlist[summon()["summon_id"]]["summonEvoCardSkin"];
    return summon()["isEvo"].isSet() ? DataModel::summonlist[forms[nextLevel()]] : Value();
}

void ZhaojinjiePanel::build()
{
    TransformPanel::build();
    if (!nextForm().isNull())
        return;
    _button->setVisible(false);
    stage().addBoxUnlessOpen(getText(LastForm), Box::Ok);
}

TransformPanel::Side ZhaojinjiePanel::sideOf(const Ref<summonCard>& card, const Value& name, const Value& skill) const
{
    card->setScale(CardScale);
    return {card, {{getText(Level) + ": ", summon()["level"].text()}, {"", name.text()}, {"", skill["name"].text()}}};
}

TransformPanel::Side ZhaojinjiePanel::before()
{
    if (nextForm().isNull())
        return {};
    const Value now = summon();
    return sideOf(summonCard::of(now), now["name"], now.as<SummonObject>()->skill());
}

TransformPanel::Side ZhaojinjiePanel::after()
{
    const Value form = nextForm();
    return sideOf(make<summonCard>(form["id"].text()), form["name"], DataModel::skillList[form["summonSkill"]]);
}

std::vector<Material> ZhaojinjiePanel::materials()
{
    return itemMaterials(DataModel::summonlist[summon()["summon_id"]]["summonEvoItem"][nextLevel()]);
}

Ref<BaseController> ZhaojinjiePanel::send()
{
    const auto controller = make<SummonController>();
    controller->evolution(_summon);
    return controller;
}

void ZhaojinjiePanel::leave()
{
    hub().open("addZhaohuanshou", _summon.empty() ? Value() : Value(_summon));
}
