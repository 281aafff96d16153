#pragma once

#include "engine/data/Value.h"

#include <string>
#include <string_view>
#include <vector>

class Container;

// What nearly every screen needs to show heroes and their values: the rarity that completes the
// name of a frame, names of attributes, numbers made of pictures, and the filter for typed words.
namespace RareHandler {

// --- Rarities. "5_mark_2" is a hero of rarity 5 whose form has the second evolution mark.
std::string getCardItemRareSmall(const Value& card_id, int evo_level = 0, int break_level = 0); // "scroll_frame_"
std::string getCardItemRareBig(const Value& card_id, int evo_level = 0, int break_level = 0); // "com_frame_"
std::string getSummonItemRareSmall(const Value& summon_id, int summon_evo_level = 0);
std::string getSummonItemRareBig(const Value& summon_id, int summon_evo_level = 0);
// Without the mark, for "cardFrame_", "cardSide_" and "circle_b_". An empty place, -1, has none.
std::string getCardFrameRare(const Value& card_id, int evo_level = 0, int break_level = 0);
std::string getsummonFrameRare(const Value& summon_id, int summon_evo_level = 0);

// The evolution mark of a hero's form; 0 for none.
struct GrowMark {
    int star = 0;
    int mark = 0;
};
GrowMark getCardGrowMark(const Value& card_id, int evo_level = 0);

// --- Attributes by their keys, "Attack:"; nothing for an unknown key. The base values ("body",
// "magic" ...) have names of their own.
std::string getAtuName(std::string_view atu);
std::string getBaseAtuName(std::string_view atu);

// --- Numbers made of pictures, centred on their place. The colours are "B", brown, "G" and "R".
Ref<Container> NumText(int value, const std::string& color = "B", bool hasX = true); // x12
Ref<Container> NumText_Max(int value, int maxValue, const std::string& color = "B"); // 3/10
Ref<Container> NumTextImg(int value, const std::string& imgName = "beastTop_");

// --- Typed words.
const std::vector<std::u32string>& keywords2(); // those that players may not use
// Puts "**" for each of them, also where blanks stand between its letters.
std::string checkInputText(const std::string& msg);

}
