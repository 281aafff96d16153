#include "social/FriendController.h"

#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

#include <algorithm>

namespace {

enum Text {
    RequestSent = 10028,
    FightWon,
    FightLost,
    EnergySent,
    FriendRemoved,
    EnergyTaken,
    MailSent,
};

enum Outcome { Won = 1, Lost = 2 };

constexpr const char* ListKeys[] = {"friend_fights", "friend_send", "friend_accepted", "friend_accept"};

void tell(const std::string& text)
{
    stage().addMsgboxPanel(text, Box::Ok);
}

std::string withCount(Text text, int count)
{
    return getText(text, Value::object({{"num", count}}));
}

Value uid(const Value& player)
{
    return Value::object({{"uid", player}});
}

void showPlayers(const Value& players)
{
    DataModel::friendsApplyList = players;
    hub().noteChange("friendsApplyList");
}

void showRequests(const Value& reply)
{
    showPlayers(reply["friend_infos"]);
}

Value without(const Value& list, const Value& player)
{
    Value others = Value::list();
    for (const Value& other : list.items())
        if (!other.same(player) && !other["role_id"].same(player))
            others.push(other);
    return others;
}

} // namespace

// --- What is known of the friends

Value FriendController::friends()
{
    return _told["friend_infos"];
}

bool FriendController::isFriend(const Value& player)
{
    const std::vector<Value> all = friends().items();
    return std::ranges::any_of(all, [&](const Value& other) { return other["role_id"].same(player); });
}

Value FriendController::listed(List list)
{
    return _told[ListKeys[list]];
}

bool FriendController::isListed(List list, const Value& player)
{
    return contains(listed(list), player);
}

void FriendController::note(List list, const Value& player)
{
    Value players = without(listed(list), player); // a list of its own: the server may have sent an object
    players.push(player);
    _told.set(ListKeys[list], players);
    hub().noteChange("friends");
}

void FriendController::clear()
{
    _told = Value::object();
}

void FriendController::beginDay()
{
    for (const List todays : {FoughtWith, SentTo, AcceptedFrom})
        _told.remove(ListKeys[todays]);
}

void FriendController::initFriends()
{
    call("friend/getFriendList", [](const Value& reply) {
        _told = reply;
        if (friends().isNull())
            _told.set("friend_infos", Value::list());
        hub().noteChange("friends");
        hub().open("addFriendPanel");
    });
}

// --- To become friends

void FriendController::applyList()
{
    call("friend/getApplyList", [](const Value& reply) {
        showRequests(reply);
        hub().open("addSearchPanel");
    });
}

void FriendController::search(const std::string& number)
{
    call(
        "friend/search",
        [](const Value& reply) {
            if (reply["friend"].empty())
                return endAsRefused();
            showPlayers(Value::list({reply["friend"]}));
        },
        uid(number));
}

void FriendController::apply(const Value& player)
{
    call(
        "friend/apply", [](const Value&) { tell(getText(RequestSent)); }, uid(player));
}

void FriendController::approve(const Value& player)
{
    answer("friend/approve", player);
}

void FriendController::delApply(const Value& player)
{
    answer("friend/delApply", player);
}

// Where the reply got lost, those who still wait tell how it ended.
void FriendController::answer(const std::string& command, const Value& player)
{
    on(GameEvent::ConnectionError, [] { make<FriendController>()->applyList(); });
    call(command, showRequests, uid(player));
}

// --- Among friends

// Where the reply got lost, it may be done all the same: the list tells.
void FriendController::order(const std::string& command, const Value& player, Result done)
{
    on(GameEvent::ConnectionError, [] { make<FriendController>()->initFriends(); });
    call(command, std::move(done), uid(player));
}

void FriendController::sendMp(const Value& player)
{
    order("friend/sendGift", player, [player](const Value&) {
        note(SentTo, player);
        const int sent = static_cast<int>(listed(SentTo).size());
        tell(withCount(EnergySent, DataModel::userObject->getSendGiftCount() - sent));
    });
}

void FriendController::acceptMp(const Value& player)
{
    order("friend/acceptGift", player, [player](const Value&) {
        _told.set(ListKeys[WaitingFor], without(listed(WaitingFor), player));
        note(AcceptedFrom, player);
        const int accepted = static_cast<int>(listed(AcceptedFrom).size());
        tell(withCount(EnergyTaken, DataModel::userObject->getAcceptGiftCount() - accepted));
    });
}

// The friend counts as fought when the fight has been watched.
void FriendController::fight(const Value& player)
{
    order("friend/fight", player, [player](const Value& record) {
        stage().addPlayer(record, [player, outcome = record["fight_res"].toInt()] {
            note(FoughtWith, player);
            hub().tellChanges();
            tell(outcome == Won ? getText(FightWon) : outcome == Lost ? getText(FightLost) : "");
        });
    });
}

void FriendController::delFriend(const Value& player)
{
    order("friend/delFriend", player, [player](const Value&) {
        _told.set("friend_infos", without(friends(), player));
        hub().noteChange("friends");
        tell(getText(FriendRemoved));
    });
}

void FriendController::sendMail(const Value& player, const std::string& letter)
{
    call(
        "friend/sendMail", [](const Value&) { tell(getText(MailSent)); },
        Value::object({{"uid", player}, {"info", letter}}));
}
