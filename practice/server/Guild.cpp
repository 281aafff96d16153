// Guilds: founding and joining them, their members and requests, gifts, and the shop for who has given much.
//
// A player's guild stands in his own state as `family`, in the form of the replies. Everybody else in it, and
// who asks to join, is a rival.

#include "Clock.h"
#include "Command.h"
#include "Lists.h"
#include "Renewal.h"
#include "Rivals.h"
#include "engine/data/SortRows.h"

#include <algorithm>

namespace {

constexpr int ore = 2073001; // item
constexpr std::size_t newsKept = 8;

struct Guild {
    const char* name;
    int exp;
    bool isFull = false;
};
// Their ids are their places, from 1 on.
constexpr Guild guilds[] = {{"Lamplight", 3100}, {"Tin Whistle", 14200}, {"High Meadow", 9800},
    {"Paper Kites", 5600, true}, {"Night Ferry", 2300}, {"Salt Road", 400}};

Value ownFamily(const Call& call)
{
    const Value family = call.player.state["family"];
    if (family.isNull())
        throw Refusal{"You have no family.", "family_none"};
    return family;
}

int levelOf(const World& world, int exp)
{
    int level = 1;
    for (Value row = world.row("family", level); exp >= row["exp"].toInt() && !world.row("family", level + 1).empty();
         row = world.row("family", ++level))
        exp -= row["exp"].toInt();
    return level;
}

int capacity(const World& world, const Value& exp)
{
    return world.row("family", levelOf(world, exp.toInt()))["num"].toInt();
}

Value idsOf(const World& world, std::string_view family)
{
    Value ids = Value::list();
    for (const Value& rival : rivals(world))
        if (rival["fname"].same(family))
            ids.push(rival["role_id"]);
    return ids;
}

void setMembers(Value family, const Value& ids)
{
    family.set("Members", ids);
    family.set("num", ids.size());
}

void tellNews(Value family, const std::string& line)
{
    family.set("notices", withNews(family["notices"], line, newsKept));
}

// The ids of those that the player has not dissolved.
std::vector<int> existing(const Call& call)
{
    std::vector<int> ids;
    for (int id = 1; id <= static_cast<int>(std::size(guilds)); ++id)
        if (!call.player.state["family_dissolved"].same(id))
            ids.push_back(id);
    return ids;
}

// --- The ways in and out

Value newFamily(int id, const std::string& name, int exp, const Value& founder, const Value& members)
{
    Value family = Value::object({{"id", id}, {"name", name}, {"exp", exp}, {"founder", founder.text()},
        {"manager", Value::list()}, {"managerNum", 0}, {"apply", Value::list()}, {"notice", ""},
        {"notices", Value::list()}, {"creat_time", static_cast<int>(timeNow())}});
    setMembers(family, members);
    return family;
}

// Who has asked to join is a member when he looks again.
void enter(Call& call)
{
    Value state = call.player.state;
    if (const int asked = state["family_asked"].toInt(); asked > 0 && state["family"].isNull()) {
        const Guild& guild = guilds[asked - 1];
        Value members = idsOf(call.world, guild.name);
        const Value founder = members.items().back();
        members.push(call.player.user()["id"]);
        state.set("family", newFamily(asked, guild.name, guild.exp, founder, members));
        tellNews(state["family"], call.player.user()["name"].text() + " has joined.");
    }
    state.set("family_asked", 0);
    call.reply.set("family", state["family"]);
}

void found(Call& call)
{
    const std::string name = call.sent["fname"].text();
    if (!call.player.state["family"].isNull())
        throw Refusal{"You have a family already.", "family_has"};
    if (name.empty())
        throw Refusal{"Please choose a name.", "family_name"};
    if (std::ranges::any_of(existing(call), [&](int id) { return guilds[id - 1].name == name; }))
        throw Refusal{"There is a family of this name.", "family_name"};
    call.player.pay("gem", call.world.setting("creat_family_cost").toInt());
    const Value founder = call.player.user()["id"];
    Value family = newFamily(static_cast<int>(timeNow()), name, 0, founder, Value::list({founder}));
    family.set("apply", idsOf(call.world, ""));
    tellNews(family, call.player.user()["name"].text() + " has founded " + name + ".");
    call.player.state.set("family", family);
    call.reply.set("family", family);
}

void leave(Call& call)
{
    ownFamily(call);
    for (const char* what : {"family", "devotion", "family_bought"})
        call.player.state.set(what, Value());
    call.reply.set("res", true);
}

void dissolve(Call& call)
{
    if (const Value id = ownFamily(call)["id"]; id.toInt() <= std::ssize(guilds)) // one that he has founded just goes
        call.player.state.set("family_dissolved", id);
    leave(call);
}

void ask(Call& call)
{
    Value state = call.player.state;
    const bool isTaken = !state["family_asked"].truthy();
    if (isTaken)
        state.set("family_asked", call.sent["fid"]);
    call.reply.set("apply_res", isTaken);
}

void tellGuilds(Call& call)
{
    const Value own = call.player.state["family"];
    std::vector<Value> rows;
    for (const int id : existing(call)) {
        const Guild& guild = guilds[id - 1];
        const std::size_t members
            = guild.isFull ? capacity(call.world, guild.exp) : idsOf(call.world, guild.name).size();
        if (!own["id"].same(id))
            rows.push_back(Value::object({{"id", id}, {"name", guild.name}, {"exp", guild.exp}, {"num", members}}));
    }
    if (!own.isNull())
        rows.push_back(
            Value::object({{"id", own["id"]}, {"name", own["name"]}, {"exp", own["exp"]}, {"num", own["num"]}}));
    sortRows(rows, {{"exp", SortBy::NumberDown}});
    Value list = Value::list();
    for (Value& row : rows) {
        row.set("index", list.size() + 1);
        list.push(row);
    }
    call.reply.set("familylist", list);
}

// --- Members and requests

Value memberRow(Call& call, const Value& id)
{
    const Value family = ownFamily(call);
    const bool isPlayer = id.same(call.player.user()["id"]), isFounder = id.same(family["founder"]);
    Value row = isPlayer ? competitor(call.world, call.player) : competitor(call.world, id);
    const char* const rank = isFounder ? "Founder" : contains(family["manager"], id) ? "Manager" : "Member";
    row.set("rank", rank);
    row.set("rankText", rank);
    row.set("bg", isFounder ? "bg" : "bg2");
    row.set("fname", family["name"]);
    row.set("devote", isPlayer ? call.player.state["devotion"].toInt() : 12 * row["level"].toInt());
    return row;
}

void tellMembers(Call& call)
{
    std::vector<Value> rows;
    for (const Value& id : ownFamily(call)["Members"].items())
        rows.push_back(memberRow(call, id));
    sortRows(rows, {{"devote", SortBy::NumberDown}});
    std::ranges::stable_partition(rows, [](const Value& row) { return row["bg"].same("bg"); });
    call.reply.set("menbers", toList(rows));
}

void setManager(Call& call)
{
    Value family = ownFamily(call), managers = without(family["manager"], call.sent["id"]);
    if (call.sent["action"].same("up"))
        managers.push(call.sent["id"]);
    family.set("manager", managers);
    family.set("managerNum", managers.size());
    tellMembers(call);
}

void sendAway(Call& call)
{
    Value family = ownFamily(call);
    setMembers(family, without(family["Members"], call.sent["id"]));
    family.set("manager", without(family["manager"], call.sent["id"]));
    tellMembers(call);
}

void tellRequests(Call& call)
{
    Value list = Value::list();
    for (const Value& id : ownFamily(call)["apply"].items()) {
        Value row = competitor(call.world, id);
        row.set("user_id", id);
        list.push(row);
    }
    call.reply.set("apply", list);
}

void answerRequest(Call& call)
{
    Value family = ownFamily(call), members = family["Members"].copy();
    const Value id = call.sent["id"];
    if (call.sent["action"].truthy() && !contains(members, id)) {
        if (family["num"].toInt() >= capacity(call.world, family["exp"]))
            throw Refusal{"Your family is full.", "family_full"};
        members.push(id);
        tellNews(family, competitor(call.world, id)["name"].text() + " has joined.");
    }
    setMembers(family, members);
    family.set("apply", without(family["apply"], id));
    tellRequests(call);
    call.reply.set("family", family);
}

void setNotice(Call& call)
{
    Value family = ownFamily(call);
    family.set("notice", call.sent["text"]);
    call.reply.set("family", family);
}

// --- Gifts and goods

void devote(Call& call)
{
    Value family = ownFamily(call), state = call.player.state;
    const bool isOre = call.sent["type"].same("ore");
    const Value tiers = call.world.parsedSetting(isOre ? "family_devote_ore" : "family_devote");
    const int amount = tiers[call.sent["index"].toInt()][0].toInt();
    call.player.pay(isOre ? Value(ore) : Value("gem"), amount);
    if (isOre)
        call.reply.set("bag_change", Value::list({call.player.stackOf(ore)}));
    family.set("exp", family["exp"].toInt() + amount);
    state.set("devotion", state["devotion"].toInt() + amount);
    call.player.note("family_devote");
    tellNews(
        family, call.player.user()["name"].text() + " gave " + std::to_string(amount) + (isOre ? " ore." : " gems."));
    call.reply.set("family", family);
}

void tellShop(Call& call)
{
    const Value bought = call.player.state["family_bought"];
    call.reply.set("myDevoteData", call.player.state["devotion"].toInt());
    call.reply.set("buyInfoArr", bought.isNull() ? Value::object() : bought);
}

void buy(Call& call)
{
    const Value family = ownFamily(call), offer = call.world.row("familyShop", call.sent["id"]);
    const int count = call.sent["shop_num"].toInt();
    call.player.pay(offer["moneyType"], count * offer["cost"].toNumber());
    Value taken = call.player.kept("family_bought");
    const int bought = taken[offer["id"]].toInt() + count;
    taken.set(offer["id"].text(), bought);
    call.reply.set("buyInfo", Value::object({{"id", offer["id"]}, {"count", bought}}));
    call.reply.set("bag_change", call.player.deliver(call.world, offer["toId"], count));
    call.reply.set("family", family);
}

const Renewal goods(Renewal::Day, [](Call& call) { call.player.state.remove("family_bought"); });

const Commands commands{
    {"family/init", enter},
    {"family/createFamily", found},
    {"family/familyList", tellGuilds},
    {"family/apply", ask},
    {"family/submitNotice", setNotice},
    {"family/dissolve", dissolve},
    {"family/quit", leave},
    {"family/getMenbers", tellMembers},
    {"family/setManager", setManager},
    {"family/kick", sendAway},
    {"family/getapply", tellRequests},
    {"family/applyRes", answerRequest},
    {"family/devote", devote},
    {"family/initFamilyShop", tellShop},
    {"family/buyItem", buy},
};

}
