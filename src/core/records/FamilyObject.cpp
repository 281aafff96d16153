#include "core/records/FamilyObject.h"

#include "core/DataModel.h"
#include "core/LevelWalk.h"

Value FamilyObject::getManagers() const
{
    Value managers = Value::list();
    for (const Value& one : manager.items()) // an object once somebody has left the middle of the list
        managers.push(one);
    managers.push(Value(founder).toInt());
    return managers;
}

int FamilyObject::getFamilyLeve(unsigned exp)
{
    return walkLevels(DataModel::familyList, "exp", static_cast<int>(exp)).level;
}

std::string FamilyObject::getFamilyLeveInfo() const
{
    const auto [level, rest] = walkLevels(DataModel::familyList, "exp", static_cast<int>(exp));
    return Value(rest).text() + '/' + DataModel::familyList[level]["exp"].text();
}

Gains FamilyObject::gains() const
{
    Gains gains;
    const int reached = getLeve();
    for (int level = 1; level <= reached; ++level)
        gains.add(DataModel::familyList[level]["getProp"]);
    return gains;
}

double FamilyObject::getAtrBaseNum(std::string_view attribute) const
{
    return gains().sumOf(attribute);
}
