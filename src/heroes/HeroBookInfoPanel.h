#pragma once

#include "engine/data/Value.h"
#include "heroes/BookSheet.h"

class CardObject;

// A sheet about one hero, the player's own or any other: his card, his values, his skill and his story. A
// second page tells with whom he has a bond.
class HeroBookInfoPanel : public BookSheet {
public:
    // `hid` is the row of the hero, `uid` the player's own card, "" for somebody else. For these the levels of
    // evolution and breakthrough count.
    HeroBookInfoPanel(const Value& hid, const std::string& uid, int evo_level, int break_level);

    // The bonds in which a hero, or a form of his, takes part.
    static std::vector<Value> bondsOf(const Value& card_id);

protected:
    void fillBook() override;

private:
    void addBonds();

    Ref<CardObject> _hero;
    Value _about; // the row that describes his form
};
