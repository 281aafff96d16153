#include "core/CardForms.h"

#include "core/DataModel.h"

Value formRow(const Value& cardId, int evoLevel, int breakLevel)
{
    const Value hero = DataModel::cardList[cardId];
    if (breakLevel > 0 && hero["breakCardskin"].isSet())
        return DataModel::cardList[hero["breakCardskin"][breakLevel]];
    return DataModel::cardList[hero["evoCardskin"][evoLevel]];
}

Value summonFormRow(const Value& summonId, int evoLevel)
{
    return DataModel::summonlist[DataModel::summonlist[summonId]["summonEvoCardSkin"][evoLevel]];
}
