#include "core/records/SigilObject.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"

#include <algorithm>

namespace {

constexpr int HighestLevel = 10;

} // namespace

const FieldTable& SigilObject::fieldTable()
{
    static const FieldTable table(BaseObject::fieldTable(),
                                  {MEMBERS(SigilObject, exp, id, level, placeid, role_card_id, role_id, sigil_id),
                                   {property<SigilObject, &SigilObject::quality>("quality"),
                                    property<SigilObject, &SigilObject::itemConfig>("itemConfig")}});
    return table;
}

Value SigilObject::itemConfig() const
{
    return DataModel::sigilList[sigil_id];
}

double SigilObject::getAddValueByLv(int level) const
{
    const Value row = itemConfig(), type = row["type"];
    return row["value"][type].toNumber() + (std::clamp(level, 1, HighestLevel) - 1) * row["upValue"][type].toNumber();
}

void SigilObject::resetSigilPos()
{
    if (const auto card = DataModel::roleCardList[role_card_id].as<CardObject>())
        card->removeSigilById(id);
    placeid = -1;
    role_card_id = "0";
}
