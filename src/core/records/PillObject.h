#pragma once

#include "core/records/BaseObject.h"

#include <string_view>
#include <vector>

class RolePillObject;

// One pill of the grid in which a hero eats them: a row for each quality, eaten from left to right.
// The first of a row gives the most.
struct PillModel {
    int row; // from 0
    int colum; // from 1
    std::string type; // the attribute
    int maxSumInRow; // pills in this row
    int info; // what it gives; -1 while it is not eaten
    bool isCanClick; // the next one of its row
    int worth; // what it gives once it is eaten

    int quality() const { return row + 1; }
    Value pillItem() const; // the item that it takes; null: there is none
};

// The pills that a hero has eaten, for each attribute and row.
class RolePillObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0; // owned card id
    int role_id = 0;
    // How many pills of each quality; new heroes have eaten none.
    Value ninja = none(), body = none(), magic = none(), intel = none(), energy = none();
    mutable int totalValue = 0; // what the attribute last summed would give with every pill eaten

    FIELDS(RolePillObject, BaseObject, id, role_id, ninja, body, magic, intel, energy)

    std::vector<std::vector<PillModel>> getPillArray(std::string_view attribute) const;
    int getValueByAttr(std::string_view attribute) const;

private:
    static Value none() { return Value::list({0, 0, 0, 0, 0, 0}); }
};
