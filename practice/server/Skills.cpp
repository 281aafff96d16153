// Skills of heroes: fed with other heroes, changed, and the places for scrolls.

#include "Game.h"
#include "engine/data/WholeNumber.h"

#include <algorithm>

namespace {

constexpr int pureLesson = 44003; // gives no experience; its chance counts beyond 100%

struct Meal {
    int chance = 0; // percent
    int experience = 0;
};

int chanceOf(const Value& skillRow, int skillLevel, const Value& food)
{
    const double resistance = (skillLevel + 10) * (1 + skillRow["value"].toNumber() / 1000) * 5;
    return wholePart(std::min(100.0, food["point"].toNumber() / resistance * 100));
}

Meal mealOf(const Call& call, const Value& skill, const Value& heroes)
{
    const Value row = call.world.row("skill", skill["skill_id"]);
    Meal meal;
    int extra = 0;
    for (const Value& id : heroes.items()) {
        const Value hero = call.player.find("card_list", id);
        const Value food = call.world.row("card", hero["card_id"]);
        const int chance = chanceOf(row, skill["level"].toInt(), food);
        if (hero["card_id"].toInt() == pureLesson) {
            extra += chance;
        } else {
            meal.chance += chance;
            meal.experience += food["eatExp"].toInt() * hero["level"].toInt();
        }
    }
    meal.chance = std::min(100, meal.chance) + extra;
    return meal;
}

int neededAt(const World& world, int level)
{
    for (const Value& row : world.table("userlv").items())
        if (row["lv"].toInt() == level)
            return row["heroExp"].toInt();
    return 0;
}

// Raises a hero level by level, as far as his form can go. Answers what he could use.
int train(const World& world, Value hero, int experience)
{
    const int top = world.row("card", hero["card_id"])["heroEvoLevel"][hero["evo_level"].toInt()].toInt();
    int level = hero["level"].toInt(), within = hero["exp"].toInt(), left = experience;
    while (left > 0 && level < top) {
        const int step = std::min(left, neededAt(world, level) - within);
        left -= step;
        within += step;
        if (within >= neededAt(world, level)) {
            ++level;
            within = 0;
        }
    }
    hero.set("level", level);
    hero.set("exp", within);
    return experience - left;
}

// A likely success is one, so that everybody can foresee it.
void feed(Call& call)
{
    const Value fed = call.sent["ids"];
    Value skill = call.player.find("card_skill_list", call.sent["skill_id"]);
    const Value hero = call.player.find("card_list", skill["role_card_id"]);
    const auto isGone = [&](const Value& id) { return call.player.find("card_list", id).isNull(); };
    if (hero.isNull() || fed.empty() || contains(fed, hero["id"]) || std::ranges::any_of(fed.items(), isGone))
        throw Refusal{"There is nobody to feed."};
    const int level = hero["level"].toInt();
    call.player.pay("gold", 3 * static_cast<int>(fed.size()) * level * level);

    const Meal meal = mealOf(call, skill, fed);
    Value equipment = Value::list();
    for (const Value& id : fed.items())
        for (const Value& piece : call.player.dismiss(id).items())
            equipment.push(piece);
    if (meal.chance >= 50)
        skill.set("level", skill["level"].toInt() + 1);
    call.reply.set("addExp", train(call.world, hero, meal.experience));
    call.reply.set("skill_level", skill);
    call.reply.set("change_card", hero);
    call.reply.set("ret_equips", equipment);
}

void listSkills(Call& call)
{
    Value skills = Value::list();
    for (const Value& skill : call.player.state["card_skill_list"].items())
        if (skill["role_card_id"].same(call.sent["cid"]))
            skills.push(
                Value::object({{"id", skill["id"]}, {"skill_id", skill["skill_id"]}, {"level", skill["level"]}}));
    call.reply.set("curheroid", call.sent["cid"]);
    call.reply.set("skill_list", skills);
}

void takeSkill(Call& call)
{
    Value hero = call.player.find("card_list", call.sent["cid"]);
    if (!call.player.find("card_skill_list", call.sent["sid"])["role_card_id"].same(hero["id"]))
        throw Refusal{"This hero has not learned it."};
    hero.set("role_skill_id", call.sent["sid"]);
    call.reply.set("change_card", Value::object({{"id", hero["id"]}, {"role_skill_id", hero["role_skill_id"]}}));
}

// Any number of heroes may wear the same scroll.
void wear(Call& call, const Value& scroll)
{
    Value hero = call.player.find("card_list", call.sent["cid"]);
    const Value place = call.sent["skillType"];
    hero.set(place.same("Initiative") ? "role_InitiativeSkill_id"
            : place.same("Passive2")  ? "role_SecondPassive_id"
                                      : "role_PassiveSkill_id",
        scroll);
    Value change = Value::object({{"id", hero["id"]}});
    for (const char* field : {"role_InitiativeSkill_id", "role_PassiveSkill_id", "role_SecondPassive_id"})
        change.set(field, hero[field].toInt());
    call.reply.set("change_card", change);
}

void openSecondPlace(Call& call)
{
    Value hero = call.player.find("card_list", call.sent["id"]);
    if (!hero["role_SecondPassive_state"].truthy())
        for (const auto& [thing, count] : call.world.row("card", hero["card_id"])["secondskillcost"].entries())
            call.player.pay(thing, count.toInt());
    hero.set("role_SecondPassive_state", 1);
    call.reply.set("unLockId", hero["id"]);
}

const Commands commands{
    {"skill/eat", feed},
    {"skill/getCardSkill", listSkills},
    {"skill/setCardSkill", takeSkill},
    {"skill/setCardActPasSkill", [](Call& call) { wear(call, call.sent["sid"]); }},
    {"skill/downCardActPasSkill", [](Call& call) { wear(call, 0); }},
    {"skill/unLock", openSecondPlace},
};

}
