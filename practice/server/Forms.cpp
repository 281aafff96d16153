// Heroes who change: evolutions, breakthroughs and looks.

#include "Game.h"
#include "engine/data/Json.h"

#include <algorithm>

namespace {

// Both ways to grow have columns of their own in a hero's row, by the level to which a step leads.
struct Way {
    const char *level, *forms, *heroLevels, *heroes, *items;
    const char *copyEvolutions, *copyBreakthroughs; // the levels of the copies; "": any
};
constexpr Way evolutions{"evo_level", "evoCardskin", "heroEvoLevel", "evoCard", "evoItem", "evoCondition", ""};
constexpr Way breakthroughs{
    "break_level", "breakCardskin", "herobreakLevel", "breakNum", "breakItem", "breakEvo", "breakLevel"};

// Nobody needs him: no team, no fusion card, no summoned friend.
bool isFree(const Player& player, const Value& hero)
{
    if (hero["lock"].truthy())
        return false;
    for (const Value& summon : hero["equip_summon"].items())
        if (summon.toInt() != 0)
            return false;
    for (const Value& team : parseJson(player.state["result2"].text()).value_or(Value()).items())
        for (const Value& place : team.items())
            if (place[1].same(hero["id"]))
                return false;
    return std::ranges::none_of(
        player.state["card_list"].items(), [&](const Value& other) { return contains(other["group"], hero["id"]); });
}

// Takes that many free copies of a card, and answers their ids.
void useUpCopies(Call& call, const Value& hero, const Way& way, const Value& card, int count)
{
    const Value row = call.world.row("card", hero["card_id"]);
    const int next = hero[way.level].toInt() + 1;
    const int evolution = row[way.copyEvolutions][next][card].toInt();
    const int breakthrough = row[way.copyBreakthroughs][next][card].toInt();
    for (const Value& copy : call.player.state["card_list"].items()) {
        const bool fits = copy["card_id"].same(card) && !copy["id"].same(hero["id"])
            && copy["evo_level"].toInt() == evolution
            && (!*way.copyBreakthroughs || copy["break_level"].toInt() == breakthrough);
        if (count == 0 || !fits || !isFree(call.player, copy))
            continue;
        call.player.dismiss(copy["id"]);
        call.reply["cardCost"].push(copy["id"]);
        --count;
    }
    if (count > 0)
        throw Refusal{"You have too few heroes for this."};
}

// Takes the step's price, and gives the hero his next form with its skill. Answers the row of the form.
Value grow(Call& call, const Way& way)
{
    Value hero = call.player.find("card_list", call.sent["card_id"]);
    const Value row = call.world.row("card", hero["card_id"]);
    const int next = hero[way.level].toInt() + 1;
    const Value form = row[way.forms][next];
    if (form.isNull() || hero["level"].toInt() < row[way.heroLevels][next - 1].toInt())
        throw Refusal{"This hero is not ready yet."};

    call.reply.set("cardCost", Value::list());
    for (const auto& [card, count] : row[way.heroes][next].entries())
        useUpCopies(call, hero, way, card, count.toInt());
    for (const auto& [item, count] : row[way.items][next].entries())
        call.player.pay(item, count.toInt());
    call.reply.set("itemCost", row[way.items][next]);

    hero.set(way.level, next);
    const int ascended = hero["break_level"].toInt(); // whoever has ascended keeps his better skill
    const Value skilled = ascended > 0 ? row[breakthroughs.forms][ascended] : form;
    call.reply.set("skillModel", call.player.learnSlaySkill(call.world, hero, skilled));
    call.reply.set("cardModel", hero);
    return form;
}

void evolve(Call& call)
{
    Value hero = call.player.find("card_list", call.sent["card_id"]);
    const Value costs = call.world.row("card", hero["card_id"])["evoCost"];
    call.player.pay("gold", costs[hero["evo_level"].toInt() + 1].toInt());
    grow(call, evolutions);
    hero.set("role_curSkin", 0);
    call.player.note("evolution");
}

void breakThrough(Call& call)
{
    const Value form = grow(call, breakthroughs);
    call.reply["cardModel"].set("role_curSkin", form);
}

// --- Looks

Value lookOf(Call& call, const Value& hero)
{
    for (const Value& look : call.world.row("card", hero["card_id"])["skin"].items())
        if (look["id"].same(call.sent["skinId"]))
            return look;
    throw Refusal{"This hero has no such look."};
}

void buyLook(Call& call)
{
    const Value hero = call.player.find("card_list", call.sent["card_uid"]);
    const Value look = lookOf(call, hero);
    Value owned = call.player.find("role_skin_list", hero["card_id"]);
    if (contains(owned["special"], look["id"]))
        throw Refusal{"You have bought this look already."};
    if (!look["method"].same("gold"))
        throw Refusal{"This look is not for sale."};
    call.player.pay("gem", look["cost"].toInt());
    if (owned.isNull()) {
        owned = Value::object({{"id", hero["card_id"]}, {"special", Value::list()}});
        call.player.state["role_skin_list"].push(owned);
    }
    owned["special"].push(look["id"]);
    call.reply.set("newSkin", owned["special"]);
    call.reply.set("newSkill", call.player.find("card_skill_list", hero["role_skill_id"]));
}

void wearLook(Call& call)
{
    Value hero = call.player.find("card_list", call.sent["card_uid"]);
    hero.set("role_curSkin", lookOf(call, hero)["id"]);
    call.reply.set("skinChange", hero["role_curSkin"]);
    call.reply.set("newSkill", call.player.find("card_skill_list", hero["role_skill_id"]));
}

const Commands commands{
    {"card/evolution", evolve},
    {"break/breakup", breakThrough},
    {"skin/specialSkin", buyLook},
    {"skin/useSkin", wearLook},
};

}
