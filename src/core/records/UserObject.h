#pragma once

#include "core/records/BaseObject.h"

#include <functional>

// Whether what a player owns of a currency covers a price. He may own more than an int holds.
constexpr bool covers(double owned, double price)
{
    return owned >= price;
}

// The player as the server describes him: level, energy, currencies, and the limits that follow.
class UserObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    unsigned id = 0;
    int role_id = 0; // the id once more
    std::string pid, name;
    Level level = 1;
    int exp = 0; // within the current level
    int max_exp = 0, max_mp = 0, face = 0, guide_flg = 0, epc = 0;
    int mp = 0; // energy
    int timestamp = 0; // server time of this record, in seconds
    int mp_recover_time = 0; // server time of the last point of energy
    int guide_step = 0; // of the tutorial
    int beastId = 0; // the beast that fights along; 0: none
    unsigned point = 0; // for drawing cards
    int honor = 0, skill_point = 0;
    unsigned bagCount = 0, cardCount = 0; // extra places that the player bought

    double gold() const { return _gold; } // whole; what is saved up over the years outgrows 32 bits
    void setGold(double gold); // shown in the top bar at once
    unsigned gem() const { return _gem; }
    void setGem(unsigned gem);

    static constexpr int LastGuideStep = 36;
    bool isInGuide() const { return guide_step < LastGuideStep; } // the tutorial still runs

    int vip() const; // follows from all that was ever paid
    // What the next VIP level still takes. Who has the highest one is told of that.
    struct NextVip {
        int level, missing;
    };
    NextVip nextVip() const;
    int teamCount() const; // open places of a team
    int zone_id() const; // the id that the player knows
    int serverNumber() const; // of the server on which he plays

    // A purchase may have changed the VIP level, and used up double bonuses.
    void checkVip(const Value& data = {});

    int getBagCount() const;
    int getCardCount() const;
    int getFriendsCount() const;
    int getSendGiftCount() const;
    int getAcceptGiftCount() const;
    bool reachOpenLv(int openLevel) const; // 0 stands for a closed feature

    // True when there is no more room. Then a box has said so, `then` has run, and the caller gives up.
    bool isBeyondBagLimit(const std::function<void()>& then = {}) const;
    bool isBeyondCardLimit(int addCount = 0, const std::function<void()>& then = {}) const;
    bool isBeyondTeamLimit(const Value& cardSet) const;

protected:
    void build() override;
    const FieldTable& fields() const override { return fieldTable(); }
    static const FieldTable& fieldTable();

private:
    double _gold = 0;
    unsigned _gem = 0;
};
