#include "core/records/SummonObject.h"

#include "core/CardForms.h"
#include "core/DataModel.h"

namespace {

// What all stages up to this one have given.
double reached(const Value& stages, int stage, std::string_view attribute)
{
    double sum = 0;
    stages.each([&](std::string_view key, const Value& gains) {
        if (Value(key).toInt() <= stage)
            sum += gains[attribute].toNumber();
    });
    return sum;
}

} // namespace

const FieldTable& SummonObject::fieldTable()
{
    static const FieldTable table(
        BaseObject::fieldTable(),
        {MEMBERS(SummonObject, id, summon_id, exp, level, name, role_skill_id, initskill, isChoose, summon_evo_level,
                 summon_skill_id, isEvo, summonRank, eatFirst, lock, summon_use_flg, summon_card_id,
                 summon_break_level, summon_star_level),
         {property<SummonObject, &SummonObject::sell_price>("sell_price")}});
    return table;
}

void SummonObject::build()
{
    BaseObject::build();
    const int own = id;
    setObject(DataModel::summonlist[summon_id]);
    setName(summon_id);
    id = own;
}

void SummonObject::setName(const Value& row)
{
    name = summonFormRow(row, summon_evo_level)["name"].text();
}

std::string SummonObject::cardShowSkin(const Value& row, int evo)
{
    return summonFormRow(row, evo)["className"].text();
}

int SummonObject::sell_price() const
{
    return DataModel::summonlist[summon_id]["sell"].toInt() * level;
}

int SummonObject::getsummonvalue(std::string_view attribute, const Value& ownedCard) const
{
    const Value row = DataModel::summonlist[summon_id];
    double sum = 0;
    const int start = row["summonInit"][1][attribute].toInt(), growth = row["summonUp"][1][attribute].toInt();
    if (start != 0 && growth != 0)
        sum += start + growth * level;
    sum += reached(row["summonEvoChange"], summon_evo_level, attribute);
    sum += reached(row["summonBreakChange"], summon_break_level, attribute);
    sum += row["summonStarChange"][summon_break_level + 1][attribute].toInt() * summon_star_level;
    if (const Value card = DataModel::roleCardList[ownedCard]["card_id"]; !card.isNull())
        sum *= 1 + row["summonCharacterProp"][card][attribute].toNumber();
    return static_cast<int>(sum);
}
