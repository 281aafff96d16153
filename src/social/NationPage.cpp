#include "social/NationPage.h"

#include "core/DataModel.h"

Value NationPage::country() const
{
    return DataModel::countryState[countryId];
}

bool NationPage::isOwnCountry() const
{
    return DataModel::roleState["country"].same(country()["name"]);
}
