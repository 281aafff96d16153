#include "core/records/ItemObject.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/data/WholeNumber.h"

const FieldTable& ItemObject::fieldTable()
{
    static const FieldTable table(BaseObject::fieldTable(),
        {MEMBERS(ItemObject, id, item_id, num, itemType, rare, order, isChoose),
            {property<ItemObject, &ItemObject::sell_price>("sell_price")}});
    return table;
}

int ItemObject::sell_price() const
{
    return wholeNumber(DataModel::itemList[item_id]["sell"].toInt() * double(num));
}

void ItemObject::reduceNum(const Value& id, int count)
{
    const auto stack = DataModel::roleItemList[id].as<ItemObject>();
    if (!stack)
        return;
    hub().noteChange("roleItemList");
    stack->num -= count;
    if (stack->num <= 0)
        DataModel::roleItemList.remove(id.text());
}
