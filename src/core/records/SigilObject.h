#pragma once

#include "core/records/BaseObject.h"

// A sigil. In one of the eight places of a hero it raises one of his attributes.
class SigilObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int exp = 0;                        // within the level
    int id = 0;
    int level = 0;
    int placeid = -1;                   // on the hero; -1: in nobody's
    std::string role_card_id;           // the hero's owned card id; "0": nobody's
    int role_id = 0;
    int sigil_id = 0;                   // row of `sigilList`

    Value itemConfig() const;           // that row
    int quality() const { return itemConfig()["quality"].toInt(); }
    double getAddValueByLv(int level) const;
    void resetSigilPos();               // takes it off its hero

protected:
    const FieldTable& fields() const override { return fieldTable(); }
    static const FieldTable& fieldTable();
};
