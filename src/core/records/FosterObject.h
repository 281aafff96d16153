#pragma once

#include "core/records/BaseObject.h"

// What a hero has been trained in, and the last proposal that was not saved yet.
class FosterObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0; // owned card id
    int role_id = 0;
    int ninja_atk = 0, body_atk = 0, magic_atk = 0, intel = 0, mp = 0;
    int tmp_ninja_atk = 0, tmp_body_atk = 0, tmp_magic_atk = 0, tmp_intel = 0, tmp_mp = 0;

    FIELDS(FosterObject, BaseObject, id, role_id, ninja_atk, body_atk, magic_atk, intel, mp, tmp_ninja_atk,
        tmp_body_atk, tmp_magic_atk, tmp_intel, tmp_mp)
};
