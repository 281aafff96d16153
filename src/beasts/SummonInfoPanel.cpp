#include "beasts/SummonInfoPanel.h"

#include "beasts/summonCard.h"
#include "core/DataModel.h"
#include "core/TextTransformUtils.h"

namespace {

enum Text { About = 10129, Level = 10132 };

} // namespace

void SummonInfoPanel::fillBook()
{
    const std::string name = _summon["name"].text();
    showCard(summonCard::of(_summon), name);
    writeFigure(0, getText(Level), _summon["level"].text());
    writePlate(0, getText(About) + ":", DataModel::summonlist[_summon["summon_id"]]["summoninfo"].text());
    const Value owned = DataModel::rolesummonskilllist[_summon["summon_skill_id"]];
    const Value skill = DataModel::skillList[owned["summon_skill_id"]];
    writePlate(1, skill["name"].text(), skill["info"].text());
    nameBonds(name);
}
