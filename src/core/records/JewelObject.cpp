#include "core/records/JewelObject.h"

#include "core/DataModel.h"

int JewelObject::getAttribute(std::string_view attribute, int levels) const
{
    return DataModel::jewelList[jewel_id + levels]["prop"][attribute].toInt();
}
