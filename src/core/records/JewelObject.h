#pragma once

#include "core/records/BaseObject.h"

#include <string_view>

// A jewel. In a socket of its colour it adds to what a piece of equipment gives.
class JewelObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0;
    int role_id = 0;
    int jewel_id = 0; // row of `jewelList`; the next level of a jewel has the next id
    int jewel_type = 0; // 0 red, 1 blue, 2 green
    int jewel_exp = 0;
    Level jewel_level = 0;
    bool jewel_use = false; // in a socket
    bool jewel_isChoose = false;

    FIELDS(
        JewelObject, BaseObject, id, role_id, jewel_id, jewel_type, jewel_exp, jewel_level, jewel_use, jewel_isChoose)

    // What it adds to all attributes, and to one of them, now or some levels later.
    Value gifts(int levels = 0) const;
    int getAttribute(std::string_view attribute, int levels = 0) const;
};
