// What lies in the bag: used, opened, sold, merged and dissolved. And who is locked, so that none of this
// happens to him.

#include "Game.h"
#include "Scrolls.h"

#include <algorithm>

namespace {

constexpr int highestSoul = 5;

// Nothing is left to chance: what falls out depends on how often something has fallen out before.
unsigned nextChance(Call& call)
{
    const unsigned count = call.player.state["chances"].toUnsigned();
    call.player.state.set("chances", count + 1);
    return (count + 1) * 2654435761U >> 8;
}

// --- Giving. Each kind of thing has its own place in the reply.

void append(Value reply, const char* list, const Value& row)
{
    if (reply[list].isNull())
        reply.set(list, Value::list());
    reply[list].push(row);
}

void giveItem(Call& call, const Value& id, int count)
{
    call.player.give(id, count);
    append(call.reply, "item_awards", Value::list({call.player.find("bag_list", id).copy()}));
}

void giveFragments(Call& call, const Value& id, int count)
{
    const Value held = call.player.find("role_scroll_path_list", id);
    if (held.isNull())
        call.player.state["role_scroll_path_list"].push(Value::object({{"id", id}, {"num", count}}));
    else
        Value(held).set("num", held["num"].toInt() + count);
    append(call.reply, "scroll_awards", Value::list({id, count}));
}

void giveHeroes(Call& call, const Value& id, int count, int evolution)
{
    for (int i = 0; i < count; ++i) {
        const Value hero = call.player.addHero(call.world, Value::object({{"card_id", id}, {"evo_level", evolution}}));
        append(call.reply, "card_model", call.player.heroUpdate(hero));
    }
    append(call.reply, "card", Value::object({{"id", id}, {"num", count}, {"evo", evolution}}));
}

void give(Call& call, const Value& thing, int count, int evolution = 0)
{
    switch (kindOf(thing)) {
    case Kind::Currency:
        call.player.give(thing, count);
        break;
    case Kind::Hero:
        giveHeroes(call, thing, count, evolution);
        break;
    case Kind::Fragment:
        giveFragments(call, thing, count);
        break;
    case Kind::Item:
        giveItem(call, thing, count);
        break;
    case Kind::Equipment:
        for (int i = 0; i < count; ++i)
            append(call.reply, "equipment_awards",
                call.player.addEquipment(call.world, Value::object({{"equip_id", thing}})));
        break;
    case Kind::Jewel:
        for (int i = 0; i < count; ++i)
            append(call.reply, "jewel_awards", call.player.addJewel(call.world, thing));
        break;
    }
}

// Heroes and jewels tell their names themselves, except to the reveal of a chest.
void show(Call& call, const Value& thing, int count, bool isChest = false)
{
    const Kind kind = kindOf(thing);
    if (isChest || (kind != Kind::Hero && kind != Kind::Jewel))
        append(call.reply, "awardRes", Value::object({{"id", thing}, {"count", count}}));
}

void giveSummon(Call& call, const Value& id)
{
    const Value skillId = call.world.row("summon", id)["summonSkill"];
    Value skill = Value::object({{"level", 1}});
    for (const Value& row : call.world.table("summonSkill").items())
        if (row["summon_skill_id"].same(skillId))
            skill.set("skill_id", row["id"]);
    skill = call.player.add("summon_skill_list", skill);
    const Value summon = Value::object(
        {{"summon_id", id}, {"level", 1}, {"exp", 0}, {"summon_card_id", "0"}, {"summon_skill_id", skill["id"]}});
    append(call.reply, "summon_model", Value::object({{"summon", call.player.add("summon_list", summon)}}));
}

// --- Using

void buyMissing(Call& call, const Value& thing, int needed)
{
    const int missing = needed - call.player.find("bag_list", thing)["num"].toInt();
    if (missing <= 0)
        return;
    call.player.pay("gem", missing * call.world.row("item", thing)["price"].toNumber());
    call.player.give(thing, missing);
}

void openChest(Call& call, const Value& lots)
{
    int weight = 0;
    for (const Value& lot : lots.items())
        weight += lot["weight"].toInt();
    int chance = static_cast<int>(nextChance(call) % static_cast<unsigned>(weight));
    for (const Value& lot : lots.items())
        if (chance -= lot["weight"].toInt(); chance < 0) {
            give(call, lot["id"], lot["num"].toInt());
            show(call, lot["id"], lot["num"].toInt(), true);
            return;
        }
}

void useItem(Call& call)
{
    const Value id = call.sent["item_id"];
    const Value item = call.world.row("item", id);
    const bool isChest = !item["lots"].empty();
    const int uses = std::max(1, call.sent[isChest ? "item_count" : "item_num"].toInt());
    const int spent = uses * std::max(1, item["useCount"].toInt());
    if (call.sent["item_need"].truthy()) {
        buyMissing(call, id, spent);
        for (const auto& [thing, count] : item["need"].entries())
            buyMissing(call, thing, count.toInt() * uses);
    }
    call.player.pay(id, spent);
    for (const auto& [thing, count] : item["need"].entries())
        call.player.pay(thing, count.toInt() * uses);
    call.reply.set("useCount", spent);

    for (const auto& [thing, count] : item["awards"].entries()) {
        give(call, thing, count.toInt() * uses);
        show(call, thing, count.toInt() * uses);
    }
    for (const Value& hero : item["awardsCard"].items())
        if (hero["id"].truthy())
            give(call, hero["id"], hero["num"].toInt() * uses, hero["evo"].toInt());
    if (item["toSkill"].truthy())
        call.reply.set("skill", raiseScroll(call, item["toSkill"], uses));
    for (int i = 0; i < uses; ++i) {
        if (item["summon"].truthy())
            giveSummon(call, item["summon"]);
        if (isChest)
            openChest(call, item["lots"]);
    }
}

void chooseFromBox(Call& call)
{
    const Value box = call.sent["item_id"];
    for (const Value& choice : call.world.row("item", box)["selectItems"].items())
        if (choice["id"].same(call.sent["select_id"])) {
            call.player.pay(box, 1);
            call.reply.set("useCount", 1);
            give(call, choice["id"], choice["num"].toInt(), choice["evo"].toInt());
            show(call, choice["id"], choice["num"].toInt());
            return;
        }
    throw Refusal{"There is no such thing in this box."};
}

void combine(Call& call)
{
    const Value recipe = call.world.row("equip", call.sent["id"])["needCombineItem"];
    if (recipe.empty())
        throw Refusal{"Nobody knows how to make this."};
    for (const auto& [thing, count] : recipe.entries())
        call.player.pay(thing, count.toInt());
    const Value piece = Value::object({{"equip_id", call.sent["id"].toInt()}});
    call.reply.set("equip_change", Value::list({call.player.addEquipment(call.world, piece)}));
    call.reply.set("needItem", recipe);
}

// --- Parting with heroes and things

double priceOf(const World& world, const std::string& type, const Value& owned)
{
    if (type == "card")
        return world.row("card", owned["card_id"])["sell"].toNumber() * owned["level"].toInt();
    if (type == "summon")
        return world.row("summon", owned["summon_id"])["sell"].toNumber() * owned["level"].toInt();
    if (type == "equip")
        return world.row("equip", owned["equip_id"])["sell"].toNumber();
    return world.row("item", owned["item_id"])["sell"].toNumber() * owned["num"].toInt();
}

void part(Call& call, const std::string& type, const char* list, const Value& id)
{
    const Value owned = call.player.find(list, id);
    if (owned.isNull() || owned["lock"].truthy())
        throw Refusal{"This is not for sale."};
    call.player.give("gold", priceOf(call.world, type, owned));
    if (type == "card")
        call.player.dismiss(id);
    else
        call.player.remove(list, id);
}

void sell(Call& call)
{
    const std::string type = call.sent["type"].text();
    const char* list = type == "card" ? "card_list"
        : type == "summon"            ? "summon_list"
        : type == "equip"             ? "equipment_list"
                                      : "bag_list";
    for (const Value& id : call.sent["item_ids"].items())
        part(call, type, list, id);
}

void toggleLock(Call& call, const char* list, const char* field)
{
    Value owned = call.player.find(list, call.sent[field]);
    if (owned.isNull())
        throw Refusal{"Nobody of yours has this number."};
    owned.set("lock", owned["lock"].truthy() ? 0 : 1);
    call.reply.set("card_ret", Value::object({{"id", owned["id"]}, {"lock", owned["lock"]}}));
}

// --- Souls

void changeSouls(Call& call, const Value& soul, int count)
{
    Value stock = call.player.state["role_soul"];
    const int left = stock[soul].toInt() + count;
    if (left < 0)
        throw Refusal{"You have too few of these souls."};
    stock.set(soul.text(), left);
}

Value soulOf(const World& world, const Value& element, int rank)
{
    for (const Value& soul : world.table("soul").items())
        if (soul["type"].same(element) && soul["rank"].toInt() == std::min(rank, highestSoul))
            return soul["id"];
    return {};
}

void winSouls(Call& call, const Value& soul, int count)
{
    changeSouls(call, soul, count);
    call.reply.set("soul_id", soul);
    call.reply.set("soul_count", count);
}

// Each of its values lies somewhere in the soul's range.
void wearSoul(Call& call)
{
    const Value soul = call.world.row("soul", call.sent["soul_id"]);
    changeSouls(call, call.sent["soul_id"], -1);
    Value worn = Value::object({{"id", soul["id"]}});
    for (const auto& [attribute, most] : soul["stateMax"].entries()) {
        const int least = soul["stateMin"][attribute].toInt();
        const unsigned range = static_cast<unsigned>(most.toInt() - least) + 1;
        worn.set(attribute, least + static_cast<int>(nextChance(call) % range));
    }
    const Value hero = call.player.find("card_list", call.sent["card_id"])["id"];
    Value info = call.player.find("role_soul_info_list", hero);
    if (info.isNull()) {
        info = Value::object({{"id", hero}});
        for (const char* element : {"fire", "water", "wind", "thunder", "earth"})
            info.set(element, Value::object());
        call.player.state["role_soul_info_list"].push(info);
    }
    Value places = info[soul["type"]];
    places.set(call.sent["soul_index"].text(), worn);
    call.reply.set("result", worn);
    call.reply.set("info", info);
}

void mergeSouls(Call& call)
{
    const std::vector<Value> souls = call.sent["soul_id"].items();
    if (souls.size() < 2)
        throw Refusal{"It takes two souls at least."};
    const Value first = call.world.row("soul", souls[0]);
    if (first["rank"].toInt() >= highestSoul)
        throw Refusal{"There is no better soul than these."};
    for (const Value& soul : souls)
        changeSouls(call, soul, -1);
    for (const Value& rule : call.world.table("soulsynthesis").items())
        if (rule["quality"].same(first["rank"]) && rule["probability"].toUnsigned() == souls.size())
            call.player.pay("gold", rule["cost"].toInt());
    winSouls(call, soulOf(call.world, first["type"], first["rank"].toInt() + 1), 1);
}

// A hero becomes a soul of his element and rarity; two, once he has grown.
void dissolve(Call& call)
{
    const Value hero = call.player.find("card_list", call.sent["card_id"]);
    if (hero.isNull() || hero["lock"].truthy())
        throw Refusal{"This hero stays as he is."};
    const Value card = call.world.row("card", hero["card_id"]);
    call.reply.set("ret_equips", call.player.dismiss(hero["id"]));
    winSouls(call, soulOf(call.world, card["heroType"], card["heroRank"].toInt()), hero["evo_level"].truthy() ? 2 : 1);
}

const Commands commands{
    {"item/useitem", useItem},
    {"item/getitem", chooseFromBox},
    {"item/combineItem", combine},
    {"item/groupSell", sell},
    {"equipment/sell", [](Call& call) { part(call, "equip", "equipment_list", call.sent["id"]); }},
    {"item/soulChange", wearSoul},
    {"item/soulMix", mergeSouls},
    {"item/resolveCard", dissolve},
    {"card/lockCard", [](Call& call) { toggleLock(call, "card_list", "card_id"); }},
    {"summon/lockSummon", [](Call& call) { toggleLock(call, "summon_list", "summon_id"); }},
};

}
