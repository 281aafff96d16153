#include "core/records/JewelObject.h"

#include "core/DataModel.h"

Value JewelObject::gifts(int levels) const
{
    return DataModel::jewelList[jewel_id + levels]["prop"];
}

int JewelObject::getAttribute(std::string_view attribute, int levels) const
{
    return gifts(levels)[attribute].toInt();
}
