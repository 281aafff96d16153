#include "core/records/SummonObject.h"

#include "core/CardForms.h"
#include "core/DataModel.h"
#include "engine/data/WholeNumber.h"

const FieldTable& SummonObject::fieldTable()
{
    static const FieldTable table(BaseObject::fieldTable(),
        {MEMBERS(SummonObject, id, summon_id, exp, level, name, role_skill_id, initskill, isChoose, summon_evo_level,
             summon_skill_id, isEvo, summonRank, eatFirst, lock, summon_use_flg, summon_card_id, summon_break_level,
             summon_star_level),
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
    return wholeNumber(DataModel::summonlist[summon_id]["sell"].toInt() * double(level));
}

// No reply tells the skill of one who has just hatched from an item: it is that of his form.
Value SummonObject::skill() const
{
    const Value learned = DataModel::rolesummonskilllist[summon_skill_id];
    return DataModel::skillList[learned.isNull() ? summonFormRow(summon_id, summon_evo_level)["summonSkill"]
                                                 : learned["summon_skill_id"]];
}

SummonObject::Given SummonObject::given(const Value& ownedCard) const
{
    const Value row = DataModel::summonlist[summon_id], card = DataModel::roleCardList[ownedCard]["card_id"];
    Given given{row["summonInit"][1], row["summonUp"][1], level, {}, {},
        row["summonStarChange"][summon_break_level + 1], summon_star_level, row["summonCharacterProp"][card]};
    given.evolution.addReached(row["summonEvoChange"], summon_evo_level);
    given.breaks.addReached(row["summonBreakChange"], summon_break_level);
    return given;
}

int SummonObject::Given::operator[](std::string_view attribute) const
{
    double sum = 0;
    const double first = start[attribute].toNumber(), more = growth[attribute].toNumber();
    if (first != 0 && more != 0)
        sum += wholeNumber(first) + double(wholeNumber(more)) * level;
    sum = evolution.sumOf(attribute, sum);
    sum = breaks.sumOf(attribute, sum);
    sum += double(star[attribute].toInt()) * stars;
    return wholeNumber(sum * (1 + shares[attribute].toNumber()));
}
