#pragma once

#include "toolkit/GameFrame.h"

// Small framed pictures of anything, with the right rarity and marks:
//
//     put(frameOf(2041001), 90, 80);                       // an item; a tap explains it
//     put(frameOf("gold"), 180, 80);
//     put(frameOf(piece["equip_id"]), 270, 80)->addEquipID(piece["id"].toInt());
//     put(heroFrame(DataModel::roleCardList[hero]), 360, 80);
//     put(heroFrame(rival["displayCard"], HeroFrame::Large, OnTap::Nothing), 450, 80);

enum class OnTap { Explains, Nothing };

// By the id of its static row, or the word for a currency. What is only a fragment of something bears
// the mark of fragments.
Ref<GameFrame> frameOf(const Value& id, OnTap onTap = OnTap::Explains);

enum class HeroFrame { Small, Large };

// The portrait of a hero as he looks now. `hero` is a card of the player, what the server tells about
// another player's ("displayCard"), or any object with `card_id` and, where they count, `evo_level`,
// `break_level` and `curSkin`.
Ref<GameFrame> heroFrame(const Value& hero, HeroFrame size = HeroFrame::Small, OnTap onTap = OnTap::Explains);

// The portrait of a summoned friend of the player, in his present form.
Ref<GameFrame> summonFrame(const Value& summon, OnTap onTap = OnTap::Explains);

// Puts the ground of a frame that nothing fills yet. It is faint, or it would look like a missing picture.
void putEmptyGround(BaseSprite& place, const std::string& ground, double x = 0, double y = 0);
