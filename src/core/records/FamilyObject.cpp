#include "core/records/FamilyObject.h"

#include "core/DataModel.h"
#include "core/LevelWalk.h"

Value FamilyObject::getManagers() const
{
    Value managers = manager.isList() ? manager.copy() : Value::list();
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

std::vector<Value> FamilyObject::gifts() const
{
    std::vector<Value> gifts;
    for (int level = getLeve(); level > 0; --level)
        gifts.push_back(DataModel::familyList[level]["getProp"]);
    return gifts;
}

double FamilyObject::getAtrBaseNum(std::string_view attribute) const
{
    double sum = 0;
    for (const Value& gift : gifts())
        sum += gift[attribute].toNumber();
    return sum;
}
