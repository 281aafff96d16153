// The mines: fields with spots that pay for the time that one holds them. Those of a server and those for which all
// servers fight are alike; the second kind has leagues and seasons, too.

#include "Mines.h"

#include "Clock.h"
#include "Command.h"
#include "Lists.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr int fightsADay = 3;
constexpr double waitAfterAFight = 600; // seconds
constexpr int oreSlips = 2070300;

// Most spots belong to nobody; somebody is digging there.
constexpr int spotsOf[] = {16, 9, 4, 1}; // by grade, from copper to diamond
constexpr int diggers[] = {41001, 41003, 41002}, levelOfDiggers = 12; // cards; by grade
constexpr double timeBetweenSpots = 97; // seconds: one after the other runs out

struct Holder {
    int grade, spot, rival;
};
constexpr Holder neighbours[]
    = {{1, 3, 990002}, {1, 6, 990003}, {1, 12, 990005}, {2, 4, 990001}, {3, 1, 990007}, {4, 0, 990009}};
constexpr Holder strangers[]
    = {{1, 3, 990002}, {1, 6, 990004}, {2, 4, 990001}, {2, 7, 990006}, {3, 1, 990008}, {3, 2, 990007}, {4, 0, 990011}};

// One of the two kinds, and how the player's file names what it keeps of him there: `spot`, the one that he holds
// (`field`, `index`, `until`), `cd_time`, today's `fights`, `taken` (goods of the shop), and past fights as `reports`.
struct Mines {
    const char *state, *table;
    const char *count, *wait; // in `gameUserObject`
    const char* newGoods; // how often he has bought some
    const Holder *first, *last;
};
constexpr Mines own{
    "mines", "mine", "mineCount", "mineCD", "mine_cost_count", std::begin(neighbours), std::end(neighbours)};
constexpr Mines across{"across_mines", "acrossmine", "acrossMineCount", "acrossMineCD", "mine_acrosscost_count",
    std::begin(strangers), std::end(strangers)};

Value keptOf(const Player& player, const Mines& mines)
{
    return player.kept(mines.state);
}

int fightsLeft(const Player& player, const Mines& mines)
{
    return fightsADay - keptOf(player, mines)["fights"].toInt();
}

int waitLeft(const Player& player, const Mines& mines)
{
    return std::max(0, static_cast<int>(keptOf(player, mines)["cd_time"].toNumber() - timeNow()));
}

Value fieldOf(Call& call, const Mines& mines, int grade)
{
    for (const Value& row : call.world.table(mines.table).items())
        if (row["grade"].same(grade))
            return row;
    throw Refusal{"There is no such mine."};
}

// --- A spot pays for the time that the player has held it.

// Between servers the table names a row of its own for ore slips, with a column for each league.
int fullAward(Call& call, const Mines& mines, std::string_view thing, const Value& award)
{
    if (&mines == &own || !Value(thing).same(oreSlips))
        return award.toInt();
    for (const Value& server : call.world.table("servers").items())
        if (server["path"].text() == call.session.server)
            return call.world.row("acrossmineAward", award)[server["rare"].text()].toInt();
    return 0;
}

void payForSpot(Call& call, const Mines& mines)
{
    Value kept = keptOf(call.player, mines);
    const Value spot = kept["spot"], field = call.world.row(mines.table, spot["field"]);
    const double shift = field["collect"].toNumber();
    const double part = std::clamp(1 - (spot["until"].toNumber() - timeNow()) / shift, 0.0, 1.0);
    Value award = Value::object(), items = Value::list();
    for (const auto& [thing, full] : field["award"].entries()) {
        const int count = static_cast<int>(part * fullAward(call, mines, thing, full));
        if (count == 0)
            continue;
        award.set(thing, count);
        if (const Value records = call.player.deliver(call.world, thing, count); !records.empty())
            items.push(records);
    }
    kept.remove("spot");
    call.reply.set("award", award);
    call.reply.set("item_awards", items);
}

void tellHub(Call& call, const Mines& mines)
{
    if (const Value spot = keptOf(call.player, mines)["spot"]; !spot.isNull() && spot["until"].toNumber() <= timeNow())
        payForSpot(call, mines);
    call.reply.set("count", fightsLeft(call.player, mines));
    call.reply.set("level", Value::list({0, 75}));
    call.reply.set("cd", waitLeft(call.player, mines));
}

void leave(Call& call, const Mines& mines)
{
    if (keptOf(call.player, mines)["spot"].isNull())
        throw Refusal{"You hold no place in the mine."};
    payForSpot(call, mines);
    tellHub(call, mines);
}

// --- Fields

Value ownRecord(Call& call)
{
    Value record = competitor(call.world, call.player);
    record.set("server", call.session.server);
    return record;
}

Value holderOf(Call& call, const Mines& mines, const Value& field, int index)
{
    const Value held = keptOf(call.player, mines)["spot"];
    if (held["field"].same(field["id"]) && held["index"].same(index))
        return ownRecord(call);
    for (const Holder* holder = mines.first; holder != mines.last; ++holder)
        if (field["grade"].same(holder->grade) && holder->spot == index)
            return rival(call.world, holder->rival);
    return Value::object({{"name", "npc"}, {"level", field["grade"].toInt() * levelOfDiggers}});
}

bool isOwn(Call& call, const Value& holder)
{
    return holder["role_id"].same(call.player.user()["id"]);
}

// Whoever holds a spot takes it again when his time is over.
double timeLeft(Call& call, const Mines& mines, const Value& field, int index)
{
    Value kept = keptOf(call.player, mines);
    if (isOwn(call, holderOf(call, mines, field, index)))
        return std::max(0.0, kept["spot"]["until"].toNumber() - timeNow());
    if (kept["since"].isNull())
        kept.set("since", timeNow());
    const int shift = field["collect"].toInt();
    const int gone = static_cast<int>(timeNow() - kept["since"].toNumber() + timeBetweenSpots * index);
    return shift - gone % shift;
}

void tellField(Call& call, const Mines& mines)
{
    const Value field = fieldOf(call, mines, call.sent["type"].toInt());
    Value spots = Value::list();
    for (int index = 0; index < spotsOf[field["grade"].toInt() - 1]; ++index) {
        const Value holder = holderOf(call, mines, field, index);
        spots.push(
            Value::object({{"index", index}, {"time", timeLeft(call, mines, field, index)}, {"name", holder["name"]},
                {"role_id", holder["role_id"]}, {"role_info", holder["role_id"].text() + "_" + holder["server"].text()},
                {"level", holder["level"]}, {"fname", holder["fname"]}}));
    }
    call.reply = Value::object({{"cd", waitLeft(call.player, mines)}, {"mine_info", spots}, {"mine_id", field["id"]}});
}

LineUp teamOf(Call& call, const Value& holder)
{
    if (!holder["role_id"].isNull())
        return rivalTeam(call.world, holder["role_id"]);
    LineUp team;
    for (const int card : diggers)
        team.fighters.push_back(Value::object(
            {{"place", static_cast<int>(team.fighters.size())}, {"card_id", card}, {"level", holder["level"]}}));
    return team;
}

void keepReport(Value kept, const Value& holder, bool isWon)
{
    const std::string name = holder["role_id"].isNull() ? "the diggers" : holder["name"].text();
    kept.set("reports", withNews(kept["reports"], (isWon ? "You took a place from " : "You lost to ") + name + "."));
}

void fightForSpot(Call& call, const Mines& mines)
{
    Value kept = keptOf(call.player, mines);
    const Value field = call.world.row(mines.table, call.sent["id"]), index = call.sent["index"];
    const Value holder = holderOf(call, mines, field, index.toInt());
    if (!kept["spot"].isNull() && kept["spot"]["until"].toNumber() <= timeNow()) {
        tellHub(call, mines); // first he is paid for the last one
        return;
    }
    if (isOwn(call, holder))
        throw Refusal{"This place is yours."};
    if (fightsLeft(call.player, mines) == 0)
        throw Refusal{"No more fights today."};
    if (waitLeft(call.player, mines) > 0)
        throw Refusal{"Your heroes need a rest first."};
    const double left = timeLeft(call, mines, field, index.toInt());
    if (left > field["collect"].toNumber() - field["protect"].toNumber())
        throw Refusal{"This place is still protected."};

    const int fights = fightsADay - fightsLeft(call.player, mines);
    const Fight outcome = fight(call.world, currentTeam(call.player), teamOf(call, holder), fights);
    call.reply = outcome.record;
    call.reply.set("bg", "map17");
    call.reply.set("fight_res", outcome.isWon);
    kept.set("fights", fights + 1);
    kept.set("cd_time", timeNow() + waitAfterAFight);
    keepReport(kept, holder, outcome.isWon);
    if (outcome.isWon) {
        if (!kept["spot"].isNull())
            payForSpot(call, mines);
        kept.set("spot",
            Value::object(
                {{"field", field["id"]}, {"index", index}, {"until", timeNow() + field["collect"].toNumber()}}));
    }
    call.reply.set("count", fightsLeft(call.player, mines));
}

void tellReports(Call& call, const Mines& mines)
{
    const Value reports = keptOf(call.player, mines)["reports"];
    call.reply.set("report", reports.isNull() ? Value::list({"You have not fought here yet."}) : reports);
}

// --- The shop

void tellShop(Call& call, const Mines& mines)
{
    call.reply = Value::object(
        {{"config", call.world.table("mineShop")}, {"allExchange", keptOf(call.player, mines)["taken"]}});
}

void exchange(Call& call, const Mines& mines)
{
    Value kept = keptOf(call.player, mines);
    if (kept["taken"].isNull())
        kept.set("taken", Value::object());
    const Value offer = call.world.row("mineShop", call.sent["id"]), goods = offer["Id"];
    const int count = call.sent["num"].toInt(), taken = kept["taken"][goods].toInt();
    if (taken + count > offer["max"].toInt())
        throw Refusal{"There are not so many left."};
    call.player.pay(oreSlips, count * offer["cost"].toNumber());
    kept["taken"].set(goods.text(), taken + count);
    call.reply = Value::object({{"award", call.player.deliver(call.world, goods, count * offer["sequence"].toInt())},
        {"buyInfo", Value::object({{offer["id"].text(), count}})}, {"allExchange", kept["taken"]}});
}

void bringNewGoods(Call& call, const Mines& mines)
{
    const Value vip = call.player.vip(call.world);
    const int bought = call.player.state[mines.newGoods].toInt();
    if (bought >= vip["buyMine"].toInt())
        throw Refusal{"No more new goods today."};
    call.player.pay("gem", vip["buyMineCost"][bought].toInt());
    call.player.state.set(mines.newGoods, bought + 1);
    keptOf(call.player, mines).remove("taken");
}

// --- Between servers: a player is worth his level, a guild and a server all of their players.

constexpr int scoreOfALevel = 120;

std::string numberOf(const Value& server)
{
    return server.text().substr(1);
}

// The sums for each of what `column` says of the players, named by `nameOf`.
Value scores(const World& world, const char* column)
{
    Value rows = Value::object();
    for (const Value& player : rivals(world)) {
        const std::string name = player[column].text();
        if (name.empty())
            continue;
        const int before = rows[name]["value"].toInt();
        rows.set(name,
            Value::object({{"name", name}, {"server", numberOf(player["server"])},
                {"value", before + player["level"].toInt() * scoreOfALevel}}));
    }
    std::vector<Value> sorted = rows.items();
    std::ranges::stable_sort(sorted, std::greater(), [](const Value& row) { return row["value"].toInt(); });
    return toList(sorted);
}

Value serverScores(const World& world)
{
    Value rows = scores(world, "server");
    int total = 0;
    for (Value row : rows.items()) {
        total += row["value"].toInt();
        row.set("name", world.row("servers", row["server"])["name"]);
    }
    return Value::object({{"serverRank", rows}, {"total", total}});
}

void enterAcross(Call& call)
{
    if (!keptOf(call.player, across)["resting"].truthy()) {
        call.reply.set("state", true);
        tellHub(call, across);
        return;
    }
    call.reply.set("RankInfo",
        Value::object({{"totalServerRank", serverScores(call.world)}, {"curServerRank", serverScores(call.world)},
            {"curFamilyRank", scores(call.world, "fname")}, {"curPersonRank", scores(call.world, "name")}}));
}

void tellWeek(Call& call)
{
    call.reply.set("curWeekRankInfo",
        Value::object({{"person", scores(call.world, "name")}, {"family", scores(call.world, "fname")}}));
}

void tellLeagues(Call& call)
{
    Value leagues = Value::object();
    for (const Value& server : call.world.table("servers").items()) {
        const std::string league = server["rare"].text();
        if (leagues[league].isNull())
            leagues.set(league, Value::list());
        leagues[league].push(server["id"]);
        if (server["path"].text() == call.session.server)
            call.reply.set("rare", league);
    }
    call.reply.set("raresInfo", leagues);
}

const Renewal day(Renewal::Day, [](Call& call) {
    for (const Mines* mines : {&own, &across}) {
        call.player.state.remove(mines->newGoods);
        for (const char* count : {"fights", "taken"})
            keptOf(call.player, *mines).remove(count);
    }
});
const Renewal season(Renewal::Week, [](Call& call) { keptOf(call.player, across).remove("resting"); });

const Commands commands{
    {"mine/getAward", [](Call& call) { tellHub(call, own); }},
    {"mine/giveup", [](Call& call) { leave(call, own); }},
    {"mine/initMine", [](Call& call) { tellField(call, own); }},
    {"mine/fight", [](Call& call) { fightForSpot(call, own); }},
    {"mine/getfightReport", [](Call& call) { tellReports(call, own); }},
    {"mine/shopInit", [](Call& call) { tellShop(call, own); }},
    {"mine/mineExchange", [](Call& call) { exchange(call, own); }},
    {"mine/initTime", [](Call& call) { bringNewGoods(call, own); }},
    {"acrossMine/enterAcrossMine", enterAcross},
    {"acrossMine/giveup", [](Call& call) { leave(call, across); }},
    {"acrossMine/initMine", [](Call& call) { tellField(call, across); }},
    {"acrossMine/fight", [](Call& call) { fightForSpot(call, across); }},
    {"acrossMine/getfightReport", [](Call& call) { tellReports(call, across); }},
    {"acrossMine/shopInit", [](Call& call) { tellShop(call, across); }},
    {"acrossMine/mineExchange", [](Call& call) { exchange(call, across); }},
    {"acrossMine/initTime", [](Call& call) { bringNewGoods(call, across); }},
    {"acrossMine/getCurWeekRankInfo", tellWeek},
    {"acrossMine/getAllRare", tellLeagues},
};

}

void tellMineWaits(const Player& player)
{
    for (const Mines* mines : {&own, &across}) {
        Value counters = player.state["gameUserObject"];
        counters.set(mines->count, fightsLeft(player, *mines));
        counters.set(mines->wait, waitLeft(player, *mines));
    }
}
