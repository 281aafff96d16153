#include "core/Formation.h"

#include "core/DataModel.h"

Value Formation::record() const
{
    return DataModel::formationlist["formation"][index];
}

Value Formation::row() const
{
    return DataModel::formation[index];
}
