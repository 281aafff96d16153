#pragma once

#include "toolkit/BaseSprite.h"

class Value;

// The full picture of a hero: his art as he looks now, a border in the colour of his rarity, the
// badge of his element and the mark of his evolution. Battles add their meters to it.
class GameCard : public BaseSprite {
public:
    // `id` is the hero's row in the table of cards, never that of a form; "-1" is an empty card.
    // `curheroID` names the player's own card, whose breakthrough then counts.
    explicit GameCard(
        std::string id, std::string curheroID = "", int evo_level = 0, int showSkin = 0, int break_level = 0);
    // The card of a record, or of any row with the same fields.
    static Ref<GameCard> of(const Value& card);

    const std::string& id() const { return _id; }
    const std::string& curheroID() const { return _curheroID; }
    int evo_level() const { return _evo_level; }
    int break_level() const { return _break_level; }
    int pos = -1; // on a line-up board

    std::string singleSkillId() const; // of his slay skill
    std::string highLight() const; // completes "hl_hero_", his portrait for this skill

    // Covers the card with cracks: it came as fragments.
    void setHeroChip(bool isChip);

protected:
    void build() override;
    virtual void init(); // all layers; skins show the art alone
    void addHeroImage();

    std::string _heroImgId; // name of the art
    Ref<Image> _heroImage, _chip;
    Ref<Image> _mpBack, _cardSide; // hidden; they carry the meters of a battle
    Ref<Image> _cardFrame;

private:
    void addEvolutionMark();

    std::string _id, _curheroID;
    int _evo_level, _skin, _break_level;
};
