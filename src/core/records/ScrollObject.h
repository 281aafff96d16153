#pragma once

#include "core/records/BaseObject.h"
#include "core/records/Gains.h"

#include <string_view>
#include <vector>

// A skill that the player has learned from a scroll, for all heroes who wear it.
class ScrollObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0; // row of `scrollList` and of `skillList`
    Level lv = 0;

    int level() const { return lv; }
    int skill_id() const { return id; }
    Value itemConfig() const;
    Value skillConfig() const;
    // What it adds to an attribute of its wearer.
    int getPassionValue(std::string_view attribute) const { return gains()[attribute]; }
    GrowingGains gains() const;

    // --- Raising a scroll takes a book, or fragments; the universal one stands in for any that is missing.
    static bool hasBook(const Value& scroll);
    struct Fragments {
        int id, num;
    };
    static std::vector<Fragments> getAllGrowPath(const Value& scroll);
    static int getNeedAllPathNum(const Value& scroll);
    static int getCurAllPathNum(const Value& scroll); // those at hand, of the ones needed
    static int lvUpScrollLack(const Value& scroll);
    static bool canLvupScroll(const Value& scroll);
    static void deductScrollPathById(const Value& scroll);

protected:
    const FieldTable& fields() const override { return fieldTable(); }
    static const FieldTable& fieldTable();
};
