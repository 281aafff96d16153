#pragma once

#include "core/records/BaseObject.h"
#include "core/records/Gains.h"

#include <string_view>

// A summoned friend. Bound to a hero he adds to his attributes.
class SummonObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0;
    int summon_id = 0; // row of `summonlist`, of the first form
    int exp = 0;
    Level level = 1;
    std::string name; // of the present form
    int role_skill_id = 0, initskill = 0;
    bool isChoose = false;
    Level summon_evo_level = 0;
    int summon_skill_id = 0; // SkillObject in `rolesummonskilllist`
    bool isEvo = false;
    int summonRank = 0, eatFirst = 0;
    bool lock = false;
    bool summon_use_flg = false; // bound to a hero
    std::string summon_card_id; // his owned card id
    Level summon_break_level = 0, summon_star_level = 0;

    void setName(const Value& row);
    int sell_price() const;
    Value skill() const; // row of `skillList`
    // What he adds to an attribute of the hero to whom he is bound; 0: of nobody in particular.
    int getsummonvalue(std::string_view attribute, const Value& ownedCard = 0) const
    {
        return given(ownedCard)[attribute];
    }
    // The same for whoever asks for several attributes: its rows are found once.
    struct Given {
        Value start, growth; // `growth` for each level
        int level;
        Gains evolution, breaks;
        Value star; // for each of `stars`
        int stars;
        Value shares; // what this hero gets beyond the others, as a part of all

        int operator[](std::string_view attribute) const;
    };
    Given given(const Value& ownedCard = 0) const;
    static std::string cardShowSkin(const Value& row, int evo = 0); // picture key

protected:
    void build() override;
    const FieldTable& fields() const override { return fieldTable(); }
    static const FieldTable& fieldTable();
};
