#pragma once

#include "core/records/BaseObject.h"

// A set of the card book. Its bonus counts for all heroes while it is switched on.
class CardBookObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0; // row of `cardBookInfoList`
    bool state = false;

    FIELDS(CardBookObject, BaseObject, id, state)
};
