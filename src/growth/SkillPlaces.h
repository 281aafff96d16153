#pragma once

#include "engine/data/Value.h"

#include <string>
#include <string_view>
#include <vector>

// A hero has a slay skill of his own, and wears scrolls in three more places. What each place is called
// is agreed with the server.
namespace SkillPlace {
inline constexpr std::string_view Slay = "Slay", Initiative = "Initiative", Passive = "Passive",
                                  SecondPassive = "Passive2";
}

// The owned skill or the scroll that a hero has in a place; 0: none.
int skillIn(const Value& hero, std::string_view place);
// Its record, which tells `id`, `skill_id` and `level`; null: none.
Value recordIn(const Value& hero, std::string_view place);

// What a skill does at a level, by its row of `skillList`. Details show it as it is, rows of scrolls cut
// it to a whole number. Rows of slay skills cut each of the two numbers first, which can be less.
double skillValue(const Value& skill, int level);
int slayValue(const Value& skill, int level);
// What rows show for a record in such a place.
int valueInRow(const Value& record, std::string_view place);
// What the value is: "Damage: " or "Healing: ".
std::string valueLabel(const Value& skill);

// Who offers scrolls: the empty place itself, or the screen of the scroll that shall be changed. Only for
// a fusion card the first also offers the one in the other passive place.
enum class Offer { ForEmptyPlace, InExchange };

// The scrolls of the player from which a hero may choose, also those that others wear. A fusion card
// has only those of its members.
std::vector<Value> scrollsFor(const Value& hero, std::string_view place, Offer offer);

// --- Ways to the screens of one place.

void openSkillList(const Value& hero, std::string_view place, const std::vector<Value>& records);
// The screen about what the hero has there; with an empty place the one with all places.
void openSkillDetail(const Value& hero, std::string_view place);
