#pragma once

#include "core/records/BaseObject.h"

// What the last successful command gave and took.
class ResultObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int coin = 0, mp = 0, gem = 0, exp = 0, levelUP = 0, status = 0, timestamp = 0, goods = 0, population = 0,
        max_population = 0;
    std::string content;

    FIELDS(ResultObject, BaseObject, coin, mp, gem, exp, levelUP, status, timestamp, goods, population, max_population,
        content)
};
