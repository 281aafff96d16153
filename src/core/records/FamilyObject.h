#pragma once

#include "core/records/BaseObject.h"
#include "core/records/Gains.h"

#include <string_view>

// The player's guild.
class FamilyObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    unsigned id = 0;
    std::string name;
    unsigned exp = 0; // all that was ever gained
    unsigned num = 0; // members
    unsigned managerNum = 0;
    std::string founder; // role id
    Value Members, apply, manager, notices;
    unsigned creat_time = 0;
    std::string notice;

    FIELDS(FamilyObject, BaseObject, id, name, exp, num, managerNum, founder, Members, apply, manager, notices,
        creat_time, notice)

    Value getManagers() const; // role ids, the founder's among them
    int getLeve() const { return getFamilyLeve(exp); }
    std::string getFamilyLeveInfo() const; // "20/400"
    // What the guild adds to an attribute of every hero.
    double getAtrBaseNum(std::string_view attribute) const;
    Gains gains() const; // of each level that it has reached

    static int getFamilyLeve(unsigned exp);
};
