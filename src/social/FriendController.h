#pragma once

#include "core/BaseController.h"

// What players ask of each other: to be friends, energy, a friendly fight, a letter. A player is named by his
// `role_id`.
//
// What the server has told of the friends is kept here. Who shows it hears of "friends" when it changes, and of
// "friendsApplyList" when those who want to be friends do.
class FriendController : public BaseController {
public:
    // Those with whom something has happened today, or whose energy waits.
    enum List { FoughtWith, SentTo, AcceptedFrom, WaitingFor };

    using Request = void (FriendController::*)(const Value& player);

    // `role_id`, `name`, `level` and `displayCard` of each; null until the server has told of them.
    static Value friends();
    static bool isFriend(const Value& player);
    static bool isListed(List list, const Value& player);
    static void clear();
    static void beginDay();

    void initFriends(); // opens the list of friends
    void applyList(); // opens the search, with those who want to be friends
    void search(const std::string& number); // the one that the found player sees in his settings
    void apply(const Value& player);
    void approve(const Value& player);
    void delApply(const Value& player);

    void sendMp(const Value& player);
    void acceptMp(const Value& player);
    void fight(const Value& player);
    void delFriend(const Value& player);
    void sendMail(const Value& player, const std::string& letter);

private:
    void answer(const std::string& command, const Value& player); // who wants to be a friend
    void order(const std::string& command, const Value& player, Result done);
    static Value listed(List list);
    static void note(List list, const Value& player);

    static inline Value _told = Value::object(); // the last list that the server has sent
};
