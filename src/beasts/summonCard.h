#pragma once

#include "toolkit/BaseSprite.h"

class Value;

// The full picture of a summon in one of its forms, in the frame of its rarity, with the badge of its quality.
class summonCard : public BaseSprite {
public:
    explicit summonCard(std::string id, int evo_level = 0) // `id` is its row in the table of summons
        : _id(std::move(id)), _evo_level(evo_level)
    {
    }
    static Ref<summonCard> of(const Value& summon); // as the player's own one looks now

protected:
    void build() override;

private:
    std::string _id;
    int _evo_level;
};
