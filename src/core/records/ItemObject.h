#pragma once

#include "core/records/BaseObject.h"

// A stack of items in the bag. There is one for each kind, so its id is that of the item.
class ItemObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0;
    int item_id = 0; // row of `itemList`
    int num = 0;
    std::string itemType;
    int rare = 0;
    int order = 0;
    bool isChoose = false; // marked in a list that allows several

    int sell_price() const;

    // Takes pieces from the player's stack, which goes when it is used up.
    static void reduceNum(const Value& id, int count = 1);

protected:
    const FieldTable& fields() const override { return fieldTable(); }
    static const FieldTable& fieldTable();
};
