#pragma once

#include "core/records/BaseObject.h"
#include "core/records/Gains.h"

#include <string_view>

// A piece of equipment, with its three sockets.
class EquipObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0;
    int equip_id = 0; // row of `equipList`
    int type = 0; // the place that it fits; a hero wears one piece in each
    int use_flg = 0; // 0: nobody wears it
    int role_card_id = 0; // owned card id of who wears it
    Level level = 0;
    Level refine_level = 0;
    int refine_count = 0; // points towards the next refine level
    Level juexing_level = 0; // awakenings
    int rare = 0, order = 0;
    bool stage = false, isChoose = false;
    Value jewel_id = Value::list({0, 0, 0}); // owned jewel ids; 0: an empty socket

    bool isStrong() const { return _isStrong; }
    void setIsStrong(bool); // takes what its row says, whatever is assigned
    int sell_price() const;

    // What it gives, by attribute. To find its rows costs more than to read them, so whoever asks for
    // several attributes keeps this.
    struct Given {
        Value base, growth; // `growth` for each level
        int level;
        Value awakening;
        double refinement; // a factor
        Value wearer; // what this hero gets beyond the others

        int operator[](std::string_view attribute) const;
    };
    // `hero` is the card that wears it, since some get more from it; `refinements` are added to its own.
    Given given(int hero = 0, int refinements = 0) const;
    int getAttribute(std::string_view attribute, int hero = 0, int refinements = 0) const
    {
        return given(hero, refinements)[attribute];
    }
    int getJewelAttr(std::string_view attribute) const;
    void addJewels(Gains& gains) const; // what each of its jewels gives
    void resetEquip(); // nobody wears it any more
    bool checkCanSmelt() const; // everything that it takes is at hand
    bool checkHasJewel() const;

protected:
    const FieldTable& fields() const override { return fieldTable(); }
    static const FieldTable& fieldTable();

private:
    Value row() const;

    bool _isStrong = false;
};
