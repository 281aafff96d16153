#pragma once

#include "core/records/BaseObject.h"
#include "engine/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

// A sigil. In one of the eight places of a hero it raises one of his attributes.
class SigilObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int exp = 0; // within the level
    int id = 0;
    Level level = 0;
    int placeid = -1; // on the hero; -1: in nobody's
    std::string role_card_id; // the hero's owned card id; "0": nobody's
    int role_id = 0;
    int sigil_id = 0; // row of `sigilList`

    Value itemConfig() const; // that row
    int quality() const { return itemConfig()["quality"].toInt(); }
    double getAddValueByLv(int level) const;
    void resetSigilPos(); // takes it off its hero

    // Stores what a reply tells of a sigil; nothing when there is none.
    static void updateSigil(const Value& record);
    static std::vector<Ref<SigilObject>> getAllIdleSigil(); // that nobody wears

    // Qualities and attributes as the player reads them, also those of souls and beasts.
    static Colour getColorByQuality(int quality);
    static std::string getChineseByQuality(int quality); // its name
    static std::string getPropNameByStr(std::string_view attribute);

protected:
    const FieldTable& fields() const override { return fieldTable(); }
    static const FieldTable& fieldTable();
};
