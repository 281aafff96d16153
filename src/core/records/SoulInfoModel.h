#pragma once

#include "core/records/BaseObject.h"

// The souls in a hero, six places for each element. An entry holds the soul's `id` and the values
// that it rolled.
class SoulInfoModel : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0; // owned card id
    Value fire, water, wind, thunder, earth;

    FIELDS(SoulInfoModel, BaseObject, id, fire, water, wind, thunder, earth)
};
