#include "Player.h"

#include <algorithm>

namespace {

constexpr int firstHero = 40009;
constexpr int firstStage = 120101;

// Lists of the "init" reply that begin empty.
constexpr const char* emptyLists[] = {
    "role_pill_list", "role_skin_list", "card_list", "foster_list", "role_blood_list", "barrier_list", "pointaward_list",
    "bag_list", "equipment_list", "card_skill_list", "active_barrier_list", "hero_barrier_list", "combin_barrier_list",
    "DoubleRecharge", "role_sigil_list", "role_cardsigil_list", "jewel_list", "role_scroll_path_list", "role_scroll_list",
    "role_soul_info_list", "role_beastseal_list", "cardbook", "friend_infos", "reinforcement", "summon_list",
    "summon_skill_list"};

// The first formation is open from the start, the others are locked.
Value closedFormations(const World& world)
{
    Value formations = Value::list();
    for (const Value& row : world.table("formation").items())
        formations.push(Value::object({{"id", row["id"]}, {"status", formations.empty() ? 1 : 0}, {"level", 0},
            {"formation", Value::list({0, 0, 0, 0, 0, 0})}, {"refine_level", Value::list({0, 0, 0, 0, 0, 0})}}));
    Value positions = Value::object();
    for (const Value& row : world.table("position").items()) {
        Value levels = Value::object();
        for (const std::string& attribute : row["addValue"].keys())
            levels.set(attribute, 0);
        positions.set(row["id"].text(), levels);
    }
    return Value::object({{"formation", formations}, {"position", positions}});
}

}

Player Player::newcomer(const World& world, int id)
{
    Player player(Value::object());
    player.state.set("user", Value::object({{"id", id}, {"name", ""}, {"level", 1}, {"exp", 0},
        {"mp", world.setting("maxEnergy")}, {"guide_step", 1}, {"beastId", 0}, {"gold", 3000}, {"gem", 100}, {"point", 100},
        {"honor", 0}, {"skill_point", 0}, {"bagCount", 0}, {"cardCount", 0}, {"sigil_pos", 1}}));
    player.state.set("gameUserObject", Value::object({{"answerCount", 0}, {"daySgin", true}, {"noodle", true},
        {"worldwar_scroce", 0}, {"mineCount", 3}, {"mineCD", 0}, {"acrossMineCount", 3}, {"acrossMineCD", 0},
        {"shopBuyCounts", Value::object()}}));
    for (const char* list : emptyLists)
        player.state.set(list, Value::list());
    player.state.set("role_beast", Value::object());
    player.state.set("role_soul", Value::object());
    player.state.set("role_task_list", Value::object({{"finish_task", Value::list()}}));
    player.state.set("formationlist", closedFormations(world));

    player.addHero(world, firstHero);
    player.state["barrier_list"].push(Value::object({{"id", firstStage}, {"barrier_id", firstStage}, {"state", 1}}));
    return player;
}

Value Player::find(std::string_view list, const Value& id) const
{
    for (const Value& row : state[list].items())
        if (row["id"].same(id))
            return row;
    return {};
}

Value Player::add(std::string_view list, const Value& row)
{
    int last = 0;
    for (const Value& other : state[list].items())
        last = std::max(last, other["id"].toInt());
    Value whole = Value::object({{"id", last + 1}});
    for (const auto& [column, value] : row.entries())
        whole.set(column, value);
    state[list].push(whole);
    return whole;
}

Value Player::addHero(const World& world, int cardId, int level, int evolution)
{
    const Value form = world.row("card", world.row("card", cardId)["evoCardskin"][evolution]);
    const Value skill = add("card_skill_list", Value::object({{"skill_id", form["initskill"]}, {"level", 1}}));
    const Value hero = add("card_list", Value::object({{"card_id", cardId}, {"level", level}, {"exp", 0},
        {"evo_level", evolution}, {"break_level", 0}, {"lock", 0}, {"role_curSkin", 0}, {"group", Value::list()},
        {"role_skill_id", skill["id"]}, {"role_InitiativeSkill_id", 0}, {"role_PassiveSkill_id", 0},
        {"role_SecondPassive_id", 0}, {"role_SecondPassive_state", 0}, {"equip_summon", Value::list({0, 0, 0})},
        {"summon_state", Value::list({0, 0, 0})}}));
    Value(skill).set("role_card_id", hero["id"]);
    return hero;
}

void Player::addItem(int itemId, int count)
{
    Value stack = find("bag_list", itemId);
    if (stack.isNull()) {
        stack = Value::object({{"id", itemId}, {"item_id", itemId}, {"num", 0}});
        state["bag_list"].push(stack);
    }
    stack.set("num", stack["num"].toInt() + count);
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
