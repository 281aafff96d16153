#pragma once

#include "core/records/BaseObject.h"

// The bloodlines of a hero, and what they add up to.
class BloodObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0; // owned card id
    int role_id = 0;
    Value blood; // a row of `bloodafterList` for each place, 0 for none
    int ninja = 0, body = 0, magic = 0, intel = 0, energy = 0, hp = 0, skill_def = 0, magic_def = 0, def = 0;

    FIELDS(
        BloodObject, BaseObject, id, role_id, blood, ninja, body, magic, intel, energy, hp, skill_def, magic_def, def)

protected:
    void build() override;
};
