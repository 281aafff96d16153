#include "Tasks.h"

#include <algorithm>

namespace {

int highest(const Value& rows, std::string_view column)
{
    int most = 0;
    for (const Value& row : rows.items())
        most = std::max(most, row[column].toInt());
    return most;
}

int sum(const Value& rows, std::string_view column)
{
    int all = 0;
    for (const Value& row : rows.items())
        all += row[column].toInt();
    return all;
}

// What the player's tables don't tell is counted under the name of the action.
int progress(const Player& player, const Value& task)
{
    const Value& state = player.state;
    const std::string action = task["action"].text();
    if (action == "month_card")
        return state[daysOfCard(task["id"])].toInt() > 0 && !state["paid_cards"][task["id"]].truthy();
    if (action == "zf_total")
        return state["zf_total"].toInt();
    if (action == "friend_count")
        return static_cast<int>(state["friends"].size());
    if (action == "level")
        return player.user()["level"].toInt();
    if (action == "hero_level")
        return highest(state["card_list"], "level");
    if (action == "card_count")
        return static_cast<int>(state["card_list"].size());
    if (action == "equip_level")
        return highest(state["equipment_list"], "level");
    if (action == "sigil_level")
        return highest(state["role_sigil_list"], "level");
    if (action == "stage_count")
        return static_cast<int>(state["barrier_list"].size()) - 1; // the last one is still to be won
    if (action == "stars")
        return sum(state["barrier_list"], "stars");
    return state["counts"][action].toInt();
}

}

std::string daysOfCard(const Value& task)
{
    return "monthcardcount_" + task.text();
}

Value taskRecords(const World& world, const Player& player)
{
    const Value paid = player.state["role_task_list"]["finish_task"];
    Value records = Value::list();
    for (const Value& task : world.table("task").items()) {
        const int num = progress(player, task);
        const bool isUnranked = task["action"].same("arena_rank") && num == 0;
        if (!contains(paid, task["id"]) && !isUnranked)
            records.push(Value::object({{"id", task["id"]}, {"task_id", task["id"]}, {"num", num}, {"state", 0}}));
    }
    return records;
}

Value reachedTasks(const World& world, const Player& player)
{
    const Value paid = player.state["role_task_list"]["finish_task"];
    Value reached = Value::list();
    for (const Value& record : taskRecords(world, player).items()) {
        const Value task = world.row("task", record["task_id"]), front = task["frontTask"];
        const int num = record["num"].toInt(), goal = task["num"].toInt();
        const bool isShown = !front.truthy() || contains(paid, front);
        if (isShown && (task["action"].same("arena_rank") ? num <= goal : num >= goal))
            reached.push(task["id"]);
    }
    return reached;
}
