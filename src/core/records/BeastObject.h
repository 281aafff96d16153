#pragma once

#include "core/records/BaseObject.h"
#include "core/records/Gains.h"

#include <string>
#include <string_view>
#include <vector>

// A beast of the player. All that it is follows from the experience that it was fed.
class BeastObject : public BaseObject {
public:
    BeastObject(const Value& beast, const Value& exp) : beast(beast.text()), exp(exp.toInt()) { }

    static std::vector<Value> owned(); // by the player, in the order of their ids

    std::string beast; // "1" to "10", row of `beast`
    int exp = 0;

    int level() const;
    double expPro() const; // part of the level that is done
    Value itemConfig() const;

    int getPropsByAttr(std::string_view attribute) const { return gains()[attribute]; }
    GrowingGains gains() const; // for whoever asks for several attributes: its level is found once
    Value getAllPropAttr() const;
    Value getBloodByNinja(int card) const; // the bloodlines that sealing it into this hero gives
    bool isSeal() const;
    bool isCurSealNinja(const Value& ownedCard) const;

    // The beast that is sealed into a hero (0: none), and what it adds to his attributes.
    static int getBeastStatus(const Value& ownedCard);
    struct Sealed {
        GrowingGains beast;
        double seal = 0; // the part that the seal adds

        int operator[](std::string_view attribute) const;
    };
    static Sealed sealedInto(const Value& ownedCard);

    // The server tells which beast is in which hero as a whole.
    static void takeSeals(const Value& seals); // sealData, beastSeal
    static void freeFrom(const Value& ownedCard); // when the hero goes for good

    // The form to which a beast has grown; it completes the names of its pictures. Without experience
    // that of the player's own beast counts.
    static std::string getALMS(const Value& beast, int exp = -1);

protected:
    const FieldTable& fields() const override { return fieldTable(); }
    static const FieldTable& fieldTable();
};
