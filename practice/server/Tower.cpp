// The tower: floor after floor with a guard to choose on each, blessings for the score, and rewards every five
// floors.

#include "Command.h"
#include "Lists.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"

#include <algorithm>

namespace {

constexpr int triesADay = 3;
constexpr int blessingsEvery = 3, rewardsEvery = 5; // floors
constexpr int firstBlessing = 15; // percent
constexpr int scoreOfFloor = 10; // and one more for each floor below
constexpr int silverOfAPoint = 20;
constexpr int bonusItem = 2041002, rewardItem = 2046001;

// The stronger a guard, the more his floor is worth.
struct Guard {
    const char* kind;
    int worth, lead; // levels above the floor's own
};
constexpr Guard guards[] = {{"A", 3, 70}, {"B", 2, 25}, {"C", 1, 0}};
constexpr int levelOfFloor(int floor)
{
    return 20 + 5 * floor;
}

Value noBlessings()
{
    return Value::object({{"hp", 0}, {"atk", 0}, {"def", 0}, {"mp", 0}});
}

// The next three guards of the stretch of floors to which this one belongs.
Value guardsOf(const World& world, int floor)
{
    int stretch = 0;
    for (const Value& row : world.table("worldwarSP").items())
        if (row["floor"].toInt() <= floor)
            stretch = std::max(stretch, row["floor"].toInt());
    std::vector<Value> all;
    for (const Value& row : world.table("worldwarSP").items())
        if (row["floor"].same(stretch))
            all.push_back(row["id"]);
    Value chosen = Value::object();
    for (std::size_t i = 0; i < std::size(guards); ++i)
        chosen.set(guards[i].kind, all[(i + floor - 1) % all.size()]);
    return chosen;
}

void reach(const World& world, Value run, int floor)
{
    run.set("curlevel", floor);
    run.set("maxlevel", std::max(floor, run["maxlevel"].toInt()));
    run.set("boss", guardsOf(world, floor));
    const bool hasBonus = floor % 2 == 1;
    run.set("randIndex", hasBonus ? guards[floor / 2 % std::size(guards)].worth : 0);
    run.set("randKey", hasBonus ? bonusItem : 0);
}

void beginAnew(const World& world, Value run)
{
    run.set("scroce", 0);
    run.set("totalscroce", 0);
    run.set("buff", noBlessings());
    run.set("choosebuff", 1);
    reach(world, run, 1);
}

// What the player's file says of his run counts; the rest is as on the first day. `offer` are the blessings that
// he can buy now, `stretch` is his score since the last rewards. The best scores are those of `yesterday`, `today` and
// this `week`.
Value towerOf(Call& call)
{
    Value tower = call.player.state["tower"];
    if (tower.isNull()) {
        tower = Value::object();
        call.player.state.set("tower", tower);
    }
    if (!tower["run"]["boss"].isNull())
        return tower;
    const Value saved = tower["run"];
    Value run = Value::object({{"num", triesADay}});
    beginAnew(call.world, run);
    for (const auto& [column, value] : saved.entries())
        run.set(column, value);
    reach(call.world, run, run["curlevel"].toInt());
    tower.set("run", run);
    return tower;
}

const Renewal day(Renewal::Day, [](Call& call) {
    Value tower = towerOf(call);
    tower["run"].set("num", triesADay);
    tower.set("yesterday", tower["today"]);
    tower.remove("today");
});

// Whoever is on his way up goes on, and all others begin at the foot of the ranking.
const Renewal week(Renewal::Week, [](Call& call) {
    Value tower = towerOf(call);
    tower["run"].set("maxlevel", tower["run"]["curlevel"]);
    tower.remove("week");
});

void tellRun(Call& call, const Value& tower)
{
    call.reply.set("worldwar", tower["run"].deepCopy());
    if (tower["offer"].truthy())
        call.reply.set("buff", tower["offer"]);
}

// --- The ranking

Value climber(Value player, int score, int floor, int days)
{
    player.set("leve", player["level"]);
    player.set("maxscroce", score);
    player.set("maxleve", floor);
    player.set("upDay", days);
    return player;
}

// The best first, the player among them.
std::vector<Value> climbers(Call& call)
{
    std::vector<Value> all;
    for (const Value& rival : rivals(call.world)) {
        const int level = rival["level"].toInt();
        all.push_back(climber(competitor(call.world, rival["id"]), 12 * level, level / 4, level % 4));
    }
    const Value tower = towerOf(call), run = tower["run"];
    const int score = std::max(tower["week"].toInt(), run["totalscroce"].toInt());
    all.push_back(climber(competitor(call.world, call.player), score, run["maxlevel"].toInt(), 0));
    std::ranges::stable_sort(all, std::greater(), [](const Value& row) { return row["maxscroce"].toInt(); });
    int rank = 0;
    for (Value& row : all)
        row.set("rank", ++rank);
    return all;
}

void tellRanking(Call& call)
{
    call.reply.set("rank", toList(climbers(call)));
}

void enter(Call& call)
{
    const Value tower = towerOf(call);
    tellRun(call, tower);
    if (tower["run"]["choosebuff"].truthy()) {
        Value first = Value::object();
        for (const char* kind : {"def", "atk", "mp", "hp"})
            first.set(kind, firstBlessing);
        call.reply.set("buff", first);
        call.reply.set("free", true);
    }
    for (const Value& row : climbers(call))
        if (row["role_id"].same(call.player.user()["id"]))
            call.reply.set("rank", row["rank"]);
    call.reply.set("yestodayMaxScroce", tower["yesterday"].toInt());
}

// --- Blessings

void bless(Call& call)
{
    Value tower = towerOf(call), run = tower["run"];
    const Value kind = call.sent["type"];
    const bool isFirst = run["choosebuff"].truthy();
    const int size = isFirst ? firstBlessing : tower["offer"][kind].toInt();
    const int price = isFirst ? 0 : size;
    if (size == 0 || run["buff"][kind].isNull() || run["scroce"].toInt() < price)
        throw Refusal{"This blessing is not for you."};
    run.set("scroce", run["scroce"].toInt() - price);
    run["buff"].set(kind.text(), run["buff"][kind].toNumber() + size / 100.0);
    run.set("choosebuff", 0);
    tower.set("offer", Value());
    tellRun(call, tower);
}

// The player can't decline, so the smallest one is always within his score.
Value offerFor(int score)
{
    const int smallest = std::clamp(score, 1, 10);
    return Value::object({{"atk", 2 * smallest}, {"hp", smallest}, {"def", 4 * smallest}});
}

// --- Fights

// Blessings count as levels: four of them of ten percent make a team ten percent stronger.
LineUp blessedTeam(const Call& call, const Value& run)
{
    double blessing = 0;
    for (const auto& [kind, part] : run["buff"].entries())
        blessing += part.toNumber() / 4;
    LineUp team = currentTeam(call.player);
    for (Value& fighter : team.fighters)
        fighter.set("level", static_cast<int>(fighter["level"].toInt() * (1 + blessing)));
    return team;
}

LineUp guardTeam(const Call& call, const Value& run, const Guard& guard)
{
    LineUp team;
    int place = 0;
    for (const Value& card : call.world.row("worldwarSP", run["boss"][guard.kind])["armys"].items())
        team.fighters.push_back(Value::object(
            {{"place", place++}, {"card_id", card}, {"level", levelOfFloor(run["curlevel"].toInt()) + guard.lead}}));
    return team;
}

Value giveItem(Call& call, int item)
{
    call.player.give(item, 1);
    return Value::object({{"bag_change", Value::list({call.player.find("bag_list", item)})}});
}

// The kinds take turns. It is the best one that the player may eat.
Value pillOf(const Call& call, int turn)
{
    constexpr const char* kinds[] = {"ninja", "body", "magic", "intel", "energy"};
    Value best;
    for (const Value& item : call.world.table("item").items())
        if (item["pillType"].same(kinds[turn % std::size(kinds)])
            && item["heroLv"].toInt() <= call.player.user()["level"].toInt())
            best = item["id"];
    return best;
}

// Five floors are won: their score is worth silver, too.
void reward(Call& call, Value& tower)
{
    const int score = tower["stretch"].toInt(), rewards = tower["rewards"].toInt();
    const Value award = Value::object(
        {{"gold", score * silverOfAPoint}, {std::to_string(rewardItem), 1}, {pillOf(call, rewards).text(), 1}});
    Value items = Value::list();
    call.player.deliver(call.world, award, items, Value::list());
    tower.set("rewards", rewards + 1);
    call.reply.set("award", Value::object({{"bag_change", items}}));
    call.reply.set("awardShow", award);
    call.reply.set("StartGold", silverOfAPoint);
    call.reply.set("stageStart", score);
    tower.set("stretch", 0);
}

void win(Call& call, Value& tower, const Guard& guard, int stars)
{
    Value run = tower["run"];
    const int floor = run["curlevel"].toInt(), score = (scoreOfFloor + floor) * guard.worth;
    call.reply.set("scroce", Value::object({{"scroce", score}, {"star", stars}}));
    for (const char* sum : {"scroce", "totalscroce"})
        run.set(sum, run[sum].toInt() + score * stars);
    for (const char* best : {"today", "week"})
        tower.set(best, std::max(tower[best].toInt(), run["totalscroce"].toInt()));
    tower.set("stretch", tower["stretch"].toInt() + score * stars);
    if (run["randIndex"].same(guard.worth))
        call.reply.set("awardKey", giveItem(call, run["randKey"].toInt()));
    if (floor % rewardsEvery == 0)
        reward(call, tower);
    if (floor % blessingsEvery == 0)
        tower.set("offer", offerFor(run["scroce"].toInt()));
    reach(call.world, run, floor + 1);
    Value counts = call.player.kept("counts"); // for good, whatever the week forgets
    counts.set("tower_floor", std::max(counts["tower_floor"].toInt(), run["maxlevel"].toInt()));
}

void battle(Call& call)
{
    Value tower = towerOf(call), run = tower["run"];
    const auto guard = std::ranges::find_if(guards, [&](const Guard& one) { return call.sent["type"].same(one.kind); });
    if (guard == std::end(guards) || run["num"].toInt() <= 0 || run["choosebuff"].truthy())
        throw Refusal{"The tower is closed to you now."};
    const Fight outcome = fight(call.world, blessedTeam(call, run), guardTeam(call, run, *guard),
        run["curlevel"].toUnsigned() * 10 + guard->worth);
    call.reply = outcome.record;
    call.reply.set("bg", "map16");
    call.reply.set("res", outcome.isWon ? 1 : 2);
    if (outcome.isWon)
        win(call, tower, *guard, std::max(1, 3 - outcome.fallen));
    tellRun(call, tower);
    if (!outcome.isWon) {
        run.set("num", run["num"].toInt() - 1);
        tower.set("stretch", 0);
        beginAnew(call.world, run);
    }
}

const Commands commands{
    {"worldwar/init", enter},
    {"worldwar/buff", bless},
    {"worldwar/battle", battle},
    {"worldwar/getRank", tellRanking},
};

}
