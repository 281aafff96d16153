#include "growth/SkillPlaces.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/data/WholeNumber.h"

#include <algorithm>

namespace {

// Where a hero's record names the skill of a place.
const char* fieldOf(std::string_view place)
{
    if (place == SkillPlace::Initiative)
        return "role_InitiativeSkill_id";
    if (place == SkillPlace::Passive)
        return "role_PassiveSkill_id";
    if (place == SkillPlace::SecondPassive)
        return "role_SecondPassive_id";
    return "role_skill_id";
}

// An active scroll has no other place.
int inOtherPassivePlace(const Value& hero, std::string_view place)
{
    if (place == SkillPlace::Initiative)
        return 0;
    return skillIn(hero, place == SkillPlace::Passive ? SkillPlace::SecondPassive : SkillPlace::Passive);
}

bool isWornByMember(const Value& fusionCard, const Value& scroll, bool isActive)
{
    return std::ranges::any_of(fusionCard["group"].items(), [&](const Value& id) {
        const Value member = DataModel::roleCardList[id];
        const auto wears = [&](std::string_view place) { return scroll["id"].same(skillIn(member, place)); };
        return isActive ? wears(SkillPlace::Initiative)
                        : wears(SkillPlace::Passive) || wears(SkillPlace::SecondPassive);
    });
}

} // namespace

int skillIn(const Value& hero, std::string_view place)
{
    return hero[fieldOf(place)].toInt();
}

Value recordIn(const Value& hero, std::string_view place)
{
    const Value& owned = place == SkillPlace::Slay ? DataModel::roleSkillList : DataModel::roleScrollList;
    return owned[skillIn(hero, place)];
}

double skillValue(const Value& skill, int level)
{
    return meantSum(skill["value"].toNumber() + level * skill["upvalue"].toNumber());
}

int slayValue(const Value& skill, int level)
{
    return skill["value"].toInt() + level * skill["upvalue"].toInt();
}

int valueInRow(const Value& record, std::string_view place)
{
    const Value skill = DataModel::skillList[record["skill_id"]];
    const int level = record["level"].toInt();
    return place == SkillPlace::Slay ? slayValue(skill, level) : static_cast<int>(skillValue(skill, level));
}

std::string valueLabel(const Value& skill)
{
    constexpr int healingSkill = 2, healing = 17022, damage = 17023;
    return getText(skill["skillType"].toInt() == healingSkill ? healing : damage);
}

std::vector<Value> scrollsFor(const Value& hero, std::string_view place, Offer offer)
{
    const bool isActive = place == SkillPlace::Initiative, isFusion = isFusionCard(hero);
    const int other = isFusion && offer == Offer::ForEmptyPlace ? 0 : inOtherPassivePlace(hero, place);
    std::vector<Value> scrolls = DataModel::roleScrollList.items();
    std::erase_if(scrolls, [&](const Value& scroll) {
        return !DataModel::skillList[scroll["id"]]["skillform"].same(isActive ? "act" : "pas")
            || scroll["id"].same(other) || (isFusion && !isWornByMember(hero, scroll, isActive));
    });
    return scrolls;
}

void openSkillList(const Value& hero, std::string_view place, const std::vector<Value>& records)
{
    Value list = Value::list();
    for (const Value& record : records)
        list.push(record);
    hub().open("addChooseHeroSkill", Value::object({{"hero", hero["id"]}, {"skillType", place}, {"curdata", list}}));
}

void openSkillDetail(const Value& hero, std::string_view place)
{
    const Value id = hero["id"];
    if (skillIn(hero, place) == 0)
        hub().open("addHeroSkillPanel", id);
    else if (place == SkillPlace::Slay)
        hub().open("addSkillPanel", id);
    else if (place == SkillPlace::Initiative)
        hub().open("addHeroMainSkillPanel", id);
    else
        hub().open(
            "addHeroPassiveSkillPanel", Value::object({{"hero", id}, {"index", place == SkillPlace::Passive ? 1 : 2}}));
}
