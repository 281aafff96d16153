#include "Player.h"

#include "Lists.h"

#include <algorithm>

namespace {

void merge(Value into, const Value& from)
{
    for (const auto& [column, value] : from.entries())
        into.set(column, value);
}

// The first formation is open from the start, the others are locked.
Value newFormations(const World& world)
{
    const Value none = Value::list({0, 0, 0, 0, 0, 0});
    Value formations = Value::list();
    for (const Value& row : world.table("formation").items()) {
        Value formation = Value::object({{"id", row["id"]}, {"status", formations.empty() ? 1 : 0}, {"level", 0}});
        formation.set("formation", none.copy());
        formation.set("refine_level", none.copy());
        formations.push(formation);
    }
    Value positions = Value::object();
    for (const Value& row : world.table("position").items()) {
        Value levels = Value::object();
        for (const std::string& attribute : row["addValue"].keys())
            levels.set(attribute, 0);
        positions.set(row["id"].text(), levels);
    }
    return Value::object({{"formation", formations}, {"position", positions}});
}

// What a saved player has made of the formations: `raised` are the points that each attribute of a place has.
void raiseFormations(const Value& state, const Value& saved)
{
    for (std::size_t i = 0; i < saved.size(); ++i) {
        const int index = static_cast<int>(i);
        Value formation = state["formation"][index];
        for (const char* column : {"status", "level", "refine_level"})
            formation.set(column, saved[index][column].deepCopy());
        const Value raised = saved[index]["raised"];
        for (int place = 0; place < static_cast<int>(raised.size()); ++place) {
            Value points = state["position"][formation["id"].toInt() + place + 1];
            for (const std::string& attribute : points.keys())
                points.set(attribute, raised[place]);
            formation["formation"].set(place, raised[place].toInt() / 5);
        }
    }
}

// So many stages won, now and then with a star missing, and the next one open.
Value wonStages(const std::vector<Value>& stages, std::size_t won)
{
    Value rows = Value::list();
    for (std::size_t i = 0; i <= won && i < stages.size(); ++i) {
        const int stars = i % 7 == 5 ? 2 : 3;
        Value row = Value::object({{"id", stages[i]["id"]}, {"barrier_id", stages[i]["id"]}});
        row.set("state", i < won ? 2 : 1);
        row.set("stars", i < won ? stars : 0);
        row.set("count", stages[i]["daynum"]);
        rows.push(row);
    }
    return rows;
}

}

Kind kindOf(const Value& thing)
{
    if (!thing.looksLikeNumber())
        return Kind::Currency;
    const int id = thing.toInt();
    if (id / 10000 == 4)
        return Kind::Hero;
    if (id / 10000 == 5)
        return Kind::Equipment;
    if (id / 10000 == 10)
        return Kind::Fragment;
    return id / 100000 == 8 ? Kind::Jewel : Kind::Item;
}

std::vector<Value> stagesOf(const World& world, const std::string& list)
{
    std::vector<Value> stages;
    for (const Value& stage : world.table("barrier").items()) {
        if (!stage["stageOrder"].truthy())
            continue; // the battle of the prologue
        const char* its = "barrier_list";
        if (stage["type"].truthy())
            its = "active_barrier_list";
        else if (stage["isHero"].truthy())
            its = "hero_barrier_list";
        else if (stage["isFate"].truthy())
            its = "combin_barrier_list";
        if (list == its)
            stages.push_back(stage);
    }
    return stages;
}

Player Player::saved(const World& world, const std::string& name, int id)
{
    Player player(Value::object({{"user", Value::object({{"id", id}})}, {"formationlist", newFormations(world)}}));
    player.take(world, world.savedPlayer("fresh"));
    if (name != "fresh")
        player.take(world, world.savedPlayer(name));
    return player;
}

// The pack's readme tells what a saved player may leave out.
void Player::take(const World& world, const Value& saved)
{
    for (const auto& [key, value] : saved.entries()) {
        if (key == "user") {
            merge(user(), value);
        } else if (key == "card_list") {
            state.set("card_list", Value::list());
            state.set("card_skill_list", Value::list());
            for (const Value& row : value.items())
                addHero(world, row);
        } else if (key == "equipment_list") {
            state.set("equipment_list", Value::list());
            for (const Value& row : value.items())
                addEquipment(world, row);
        } else if (key == "bag") {
            state.set("bag_list", Value::list());
            for (const auto& [item, count] : value.entries())
                give(item, count.toInt());
        } else if (key == "formations") {
            raiseFormations(state["formationlist"], value);
        } else if (key == "won") {
            for (const auto& [list, count] : value.entries())
                state.set(list, wonStages(stagesOf(world, list), count.toUnsigned()));
        } else {
            state.set(key, value.deepCopy());
        }
    }
}

Value Player::find(std::string_view list, const Value& id) const
{
    for (const Value& row : state[list].items())
        if (row["id"].same(id))
            return row;
    return {};
}

Value Player::kept(std::string_view name) const
{
    if (!state[name].isObject())
        Value(state).set(name, Value::object());
    return state[name];
}

Value Player::add(std::string_view list, const Value& row)
{
    int last = kept("removed")[list].toInt();
    for (const Value& other : state[list].items())
        last = std::max(last, other["id"].toInt());
    Value added = Value::object({{"id", last + 1}});
    merge(added, row);
    state[list].push(added);
    return added;
}

Value Player::addHero(const World& world, const Value& row)
{
    const Value none = Value::list({0, 0, 0});
    Value hero
        = Value::object({{"level", 1}, {"exp", 0}, {"evo_level", 0}, {"break_level", 0}, {"group", Value::list()}});
    hero.set("equip_summon", none.copy());
    hero.set("summon_state", none.copy());
    merge(hero, row);
    hero = add("card_list", hero);

    const Value card = world.row("card", hero["card_id"]);
    for (int step = 0; step <= hero["evo_level"].toInt(); ++step)
        learnSlaySkill(world, hero, card["evoCardskin"][step]);
    for (int step = 1; step <= hero["break_level"].toInt(); ++step)
        learnSlaySkill(world, hero, card["breakCardskin"][step]);
    return hero;
}

Value Player::learnSlaySkill(const World& world, Value hero, const Value& form)
{
    const Value taught = world.row("card", form)["initskill"];
    Value skill;
    for (const Value& learned : state["card_skill_list"].items())
        if (learned["role_card_id"].same(hero["id"]) && learned["skill_id"].same(taught))
            skill = learned;
    if (skill.isNull()) {
        const int level = std::max(1, find("card_skill_list", hero["role_skill_id"])["level"].toInt());
        skill = add(
            "card_skill_list", Value::object({{"skill_id", taught}, {"level", level}, {"role_card_id", hero["id"]}}));
    }
    hero.set("role_skill_id", skill["id"]);
    return skill;
}

Value Player::heroUpdate(const Value& hero) const
{
    const Value id = hero["id"];
    const Value none = Value::list({0, 0, 0, 0, 0, 0, 0, 0});
    const auto ownOr = [&](std::string_view list, const Value& fresh) {
        const Value row = find(list, id);
        return row.isNull() ? fresh : row;
    };
    const Value noPills = Value::list({0, 0, 0, 0, 0, 0});
    const Value pill = Value::object({{"id", id}, {"ninja", noPills}, {"body", noPills}, {"magic", noPills},
        {"intel", noPills}, {"energy", noPills}});
    return Value::object({{"card", hero}, {"foster", ownOr("foster_list", Value::object({{"id", id}}))},
        {"skill", find("card_skill_list", hero["role_skill_id"])},
        {"blood", ownOr("role_blood_list", Value::object({{"id", id}, {"blood", none}}))},
        {"pill", ownOr("role_pill_list", pill)}});
}

Value Player::addEquipment(const World& world, const Value& row)
{
    Value piece = Value::object({{"role_card_id", 0}, {"level", 0}, {"refine_level", 0}, {"juexing_level", 0}});
    piece.set("type", world.row("equip", row["equip_id"])["etype"]);
    piece.set("use_flg", row["role_card_id"].truthy() ? 1 : 0);
    piece.set("jewel_id", Value::list({0, 0, 0}));
    merge(piece, row);
    return add("equipment_list", piece);
}

Value Player::addJewel(const World& world, const Value& id)
{
    const Value row = world.row("jewel", id);
    return add("jewel_list",
        Value::object({{"jewel_id", id}, {"jewel_type", row["jewel_type"]}, {"jewel_exp", 0},
            {"jewel_level", row["jewel_level"]}, {"jewel_use", false}}));
}

void Player::remove(std::string_view list, const Value& id)
{
    Value removed = kept("removed"); // the highest id of each list
    removed.set(list, std::max(removed[list].toInt(), id.toInt()));
    Value left = Value::list();
    for (const Value& row : state[list].items())
        if (!row["id"].same(id))
            left.push(row);
    state.set(list, left);
}

Value Player::beastSeals()
{
    Value all = state["role_beastseal_list"];
    if (all.empty())
        all.push(Value::object({{"sealData", Value::object()}, {"beastSeal", Value::list()}}));
    return all[0];
}

void Player::freeBeast(const Value& hero)
{
    Value seals = beastSeals();
    seals.set("beastSeal", without(seals["beastSeal"], seals["sealData"][hero]["beast"]));
    seals["sealData"].remove(hero.text());
}

Value Player::dismiss(const Value& hero)
{
    freeBeast(hero);
    Value pieces = Value::list();
    for (Value piece : state["equipment_list"].items())
        if (piece["role_card_id"].same(hero)) {
            piece.set("role_card_id", 0);
            piece.set("use_flg", 0);
            pieces.push(piece["id"]);
        }
    for (Value sigil : state["role_sigil_list"].items())
        if (sigil["role_card_id"].same(hero)) {
            sigil.set("role_card_id", "0");
            sigil.set("placeid", -1);
        }
    for (const Value& skill : state["card_skill_list"].items())
        if (skill["role_card_id"].same(hero))
            remove("card_skill_list", skill["id"]);
    for (const Value& support : state["reinforcement"].items())
        if (support["roleCard_id"].same(hero))
            remove("reinforcement", support["id"]);
    for (const char* list :
        {"card_list", "foster_list", "role_pill_list", "role_blood_list", "role_soul_info_list", "role_cardsigil_list"})
        remove(list, hero);
    return pieces;
}

Value Player::stackOf(const Value& thing) const
{
    const Value stack = find("bag_list", thing);
    return stack.isNull() ? Value::object({{"id", thing.toInt()}, {"item_id", thing.toInt()}, {"num", 0}}) : stack;
}

void Player::give(const Value& thing, double count)
{
    if (kindOf(thing) == Kind::Currency) {
        user().set(thing.text(), user()[thing].toNumber() + count);
        return;
    }
    Value stack = stackOf(thing);
    if (find("bag_list", thing).isNull())
        state["bag_list"].push(stack);
    stack.set("num", stack["num"].toNumber() + count);
}

Value Player::deliver(const World& world, const Value& thing, int count)
{
    Value records = Value::list();
    if (kindOf(thing) == Kind::Equipment) {
        for (int i = 0; i < count; ++i)
            records.push(addEquipment(world, Value::object({{"equip_id", thing}})));
    } else {
        give(thing, count);
        if (kindOf(thing) != Kind::Currency)
            records.push(find("bag_list", thing));
    }
    return records;
}

void Player::deliver(const World& world, const Value& awards, Value items, Value pieces)
{
    for (const auto& [thing, count] : awards.entries())
        for (const Value& record : deliver(world, thing, count.toInt()).items())
            (record["equip_id"].truthy() ? pieces : items).push(record);
}

void Player::pay(const Value& thing, double count)
{
    const Value owned = kindOf(thing) == Kind::Currency ? user()[thing] : find("bag_list", thing)["num"];
    if (owned.toNumber() < count && thing.same("gem"))
        throw Refusal{"You have too few gems.", "gem_error"};
    if (owned.toNumber() < count)
        throw Refusal{"You have too little to pay for this."};
    give(thing, -count);
    if (thing.same("gem"))
        note("gems_spent", count);

    Value left = Value::list();
    for (const Value& stack : state["bag_list"].items())
        if (stack["num"].toInt() > 0)
            left.push(stack);
    state.set("bag_list", left);
}

void Player::note(std::string_view deed, double times)
{
    Value counts = kept("counts");
    counts.set(deed, counts[deed].toNumber() + times);
}

Value Player::vip(const World& world) const
{
    Value reached = Value::object();
    for (const Value& row : world.table("vip").items())
        if (row["totleZF"].toInt() <= state["zf_total"].toInt())
            reached = row;
    return reached;
}

void Player::rest(const World& world, double now)
{
    const int most = world.setting("maxEnergy").toInt();
    const int pace = world.setting("energyRecvTime").toInt();
    Value record = user();
    const int energy = record["mp"].toInt();
    const int since = record["mp_recover_time"].toInt();
    const int gained = static_cast<int>(now - since) / pace;
    const bool isFull = energy + gained >= most;
    record.set("mp", std::max(energy, std::min(energy + gained, most)));
    record.set("mp_recover_time", isFull ? static_cast<int>(now) : since + gained * pace);
    record.set("timestamp", now);
}
