// Friends and those who want to become some. All of them are rivals, by their ids: `friends` of the player's
// state are his friends, `friend_infos` the requests that wait.

#include "Game.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"

#include <algorithm>

namespace {

constexpr int energyOfAGift = 5;

Value listOf(Call& call, const std::string& name)
{
    if (call.player.state[name].isNull())
        call.player.state.set(name, Value::list());
    return call.player.state[name];
}

// Of whom something has happened today.
constexpr const char* todaysLists[] = {"friend_fights", "friend_send", "friend_accepted"};

void without(Call& call, const std::string& list, const Value& id)
{
    Value left = Value::list();
    for (const Value& row : listOf(call, list).items())
        if (!row.same(id) && !row["role_id"].same(id))
            left.push(row);
    call.player.state.set(list, left);
}

// The next one whom he neither knows nor has refused. No screen tells him anybody's number.
void askForFriendship(Call& call)
{
    Value known = listOf(call, "friends").copy();
    for (const Value& id : listOf(call, "friend_refused").items())
        known.push(id);
    for (const Value& request : listOf(call, "friend_infos").items())
        known.push(request["role_id"]);
    for (const Value& other : rivals(call.world))
        if (!contains(known, other["role_id"])) {
            listOf(call, "friend_infos").push(other);
            return;
        }
}

// Who got energy yesterday sends some back, which waits until it is taken.
const Renewal day(Renewal::Day, [](Call& call) {
    for (const Value& id : listOf(call, "friend_send").items())
        if (Value waiting = listOf(call, "friend_accept"); !contains(waiting, id))
            waiting.push(id);
    for (const char* list : todaysLists)
        call.player.state.remove(list);
    askForFriendship(call);
});

void noteToday(Call& call, const std::string& deed)
{
    if (contains(listOf(call, deed), call.sent["uid"]))
        throw Refusal{"Once a day is enough."};
    listOf(call, deed).push(call.sent["uid"]);
}

// --- The list

void tellFriends(Call& call)
{
    Value rows = Value::list();
    for (const Value& id : listOf(call, "friends").items())
        rows.push(rival(call.world, id));
    call.reply.set("friend_infos", rows);
    for (const char* list : todaysLists)
        call.reply.set(list, listOf(call, list).copy());
    call.reply.set("friend_accept", listOf(call, "friend_accept").copy());
}

// A player's number tells his server, too.
void search(Call& call)
{
    Value found = rivalByNumber(call.world, call.sent["uid"]);
    if (found.isNull())
        throw Refusal{"Nobody has this number."};
    found.set("nodel", true);
    call.reply.set("friend", found);
}

void apply(Call& call)
{
    if (contains(listOf(call, "friends"), call.sent["uid"]))
        throw Refusal{"You are friends already."};
    listOf(call, "friends").push(call.sent["uid"]); // all rivals are glad to have a friend
    without(call, "friend_infos", call.sent["uid"]);
}

void tellRequests(Call& call)
{
    call.reply.set("friend_infos", listOf(call, "friend_infos").copy());
}

void answerRequest(Call& call)
{
    without(call, "friend_infos", call.sent["uid"]);
    tellRequests(call);
}

void refuse(Call& call)
{
    listOf(call, "friend_refused").push(call.sent["uid"]);
    answerRequest(call);
}

void approve(Call& call)
{
    const Value most = call.player.vip(call.world)["friends"];
    const int room = std::min(most[0].toInt() + call.player.user()["level"].toInt() * most[1].toInt(), most[2].toInt());
    Value friends = listOf(call, "friends"), id = call.sent["uid"];
    if (!contains(friends, id)) {
        if (static_cast<int>(friends.size()) >= room)
            throw Refusal{"You have no room for another friend."};
        friends.push(id);
    }
    answerRequest(call);
}

// --- What friends do

void fightFriend(Call& call)
{
    constexpr int arenaFight = 2, won = 1, lost = 2;
    const Value id = call.sent["uid"];
    noteToday(call, "friend_fights");
    const Fight outcome = fightRival(call.world, call.player, id);
    call.reply = outcome.record;
    call.reply.set("fightID", arenaFight);
    call.reply.set("fight_res", outcome.isWon ? won : lost);
}

void sendEnergy(Call& call)
{
    if (listOf(call, "friend_send").size() >= call.player.vip(call.world)["giveMp"].toUnsigned())
        throw Refusal{"You have no more energy to give today."};
    noteToday(call, "friend_send");
}

void takeEnergy(Call& call)
{
    if (!contains(listOf(call, "friend_accept"), call.sent["uid"]))
        throw Refusal{"This friend has not sent you any energy."};
    if (listOf(call, "friend_accepted").size() >= call.player.vip(call.world)["acceptMp"].toUnsigned())
        throw Refusal{"You can't take more energy today."};
    noteToday(call, "friend_accepted");
    without(call, "friend_accept", call.sent["uid"]);
    call.player.give("mp", energyOfAGift);
}

const Commands commands{
    {"friend/getFriendList", tellFriends},
    {"friend/search", search},
    {"friend/apply", apply},
    {"friend/getApplyList", tellRequests},
    {"friend/delApply", refuse},
    {"friend/approve", approve},
    {"friend/delFriend", [](Call& call) { without(call, "friends", call.sent["uid"]); }},
    {"friend/fight", fightFriend},
    {"friend/sendGift", sendEnergy},
    {"friend/acceptGift", takeEnergy},
};

}
