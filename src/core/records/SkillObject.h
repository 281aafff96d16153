#pragma once

#include "core/records/BaseObject.h"

// A skill of a hero or of a summon.
class SkillObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0;
    int skill_id = 0; // row of `skillList`, or of `summonskilllist`
    Level level = 0;
    int role_card_id = 0; // the owned card that has it
    int equip_flg = 0, role_summon_id = 0;
    int summon_skill_id = 0; // of a summon: the row of `skillList` for which it stands

    FIELDS(SkillObject, BaseObject, id, skill_id, level, role_card_id, equip_flg, role_summon_id, summon_skill_id)
};
