#include "core/records/ScrollObject.h"

#include "core/DataModel.h"

#include <algorithm>

namespace {

int owned(const Value& fragment)
{
    return DataModel::roleScrollPathList[fragment]["num"].toInt();
}

Value universalFragment()
{
    return DataModel::setting("god_path_id").toInt();
}

} // namespace

const FieldTable& ScrollObject::fieldTable()
{
    static const FieldTable table(BaseObject::fieldTable(),
        {MEMBERS(ScrollObject, id, lv),
            {property<ScrollObject, &ScrollObject::level>("level"),
                property<ScrollObject, &ScrollObject::skill_id>("skill_id"),
                property<ScrollObject, &ScrollObject::itemConfig>("itemConfig"),
                property<ScrollObject, &ScrollObject::skillConfig>("skillConfig")}});
    return table;
}

Value ScrollObject::itemConfig() const
{
    return DataModel::scrollList[id];
}

Value ScrollObject::skillConfig() const
{
    return DataModel::skillList[id];
}

GrowingGains ScrollObject::gains() const
{
    const Value skill = skillConfig();
    return {skill["stateUp"], skill["stateLv"], lv};
}

// A stack that is used up may still have its place in the bag.
bool ScrollObject::hasBook(const Value& scroll)
{
    return DataModel::roleItemList[DataModel::scrollList[scroll]["itemId"]]["num"].toInt() > 0;
}

std::vector<ScrollObject::Fragments> ScrollObject::getAllGrowPath(const Value& scroll)
{
    std::vector<Fragments> needed;
    DataModel::scrollList[scroll]["need"].each([&](std::string_view id, const Value& count) {
        needed.push_back({Value(id).toInt(), count.toInt()});
    });
    return needed;
}

int ScrollObject::getNeedAllPathNum(const Value& scroll)
{
    int sum = 0;
    for (const auto& [id, num] : getAllGrowPath(scroll))
        sum += num;
    return sum;
}

int ScrollObject::getCurAllPathNum(const Value& scroll)
{
    int sum = 0;
    for (const auto& [id, num] : getAllGrowPath(scroll))
        sum += std::clamp(owned(id), 0, std::max(0, num));
    return sum;
}

int ScrollObject::lvUpScrollLack(const Value& scroll)
{
    return getNeedAllPathNum(scroll) - getCurAllPathNum(scroll);
}

bool ScrollObject::canLvupScroll(const Value& scroll)
{
    return owned(universalFragment()) >= lvUpScrollLack(scroll);
}

void ScrollObject::deductScrollPathById(const Value& scroll)
{
    const int lack = lvUpScrollLack(scroll);
    const auto take = [](const Value& id, int num) {
        if (Value fragment = DataModel::roleScrollPathList[id]; !fragment.isNull())
            fragment.set("num", fragment["num"].toInt() - num);
    };
    for (const auto& [id, num] : getAllGrowPath(scroll))
        take(id, std::min(num, std::max(0, owned(id))));
    take(universalFragment(), lack);
}
