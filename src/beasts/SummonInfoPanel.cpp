#include "beasts/SummonInfoPanel.h"

#include "beasts/summonCard.h"
#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "core/records/SummonObject.h"

namespace {

enum Text { About = 10129, Level = 10132 };

} // namespace

void SummonInfoPanel::fillBook()
{
    const std::string name = _summon["name"].text();
    showCard(summonCard::of(_summon), name);
    writeFigure(0, getText(Level), _summon["level"].text());
    writePlate(0, getText(About) + ":", DataModel::summonlist[_summon["summon_id"]]["summoninfo"].text());
    const Value skill = _summon.as<SummonObject>()->skill();
    writePlate(1, skill["name"].text(), skill["info"].text());
    nameBonds(name);
}
