#include "core/records/ReinforcementObject.h"

#include "core/DataModel.h"

void ReinforcementObject::take(const Value& pos, const Value& type, const Value& ownedCard)
{
    const Value card = DataModel::roleCardList[ownedCard];
    DataModel::reinforcement.remove(pos.text());
    if (card.isNull())
        return;
    const auto place = make<ReinforcementObject>();
    place->pos = pos.toUnsigned();
    place->type = type.text();
    place->card = card;
    DataModel::reinforcement.set(pos.text(), place);
}
