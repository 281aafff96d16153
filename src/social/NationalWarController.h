#pragma once

#include "core/BaseController.h"

// Speaks about the war of the five countries and Tarquell. What the server tells of it stands in `DataModel`:
//
// - `roleState`, the player: `country` (a name, or nothing) and `countryId`, `title` (1 is the leader), `position` (the
//   city where he stands), `steps`, `defcount`, `integral` (points) and `contribution`, which the country's shop takes;
// - `countryState`, records by country id;
// - `cityState`, the rows of the map, with `countryName` (who holds the city) and `garrisonPlayer` (who defends it);
// - `nationalWarState`, its phase.
//
// Replies carry only what has changed of the player and the cities. Screens hear of it: dataChanged("cityState"). What
// only one screen shows reaches it through `callback`, with the whole reply.
class NationalWarController : public BaseController {
public:
    static constexpr int OpenWar = 3; // a phase: the leader may write the country's notice

    void enterNationalWar(); // then the map opens

    // --- The days of the war. `entry` is what the server has told when the map opened.
    void getDeadLine(const Value& entry);
    void getSignUp();
    void getTarquellUp();

    // --- Cities
    void getCountryData(const Value& country); // behind a capital
    void getCityData(const Value& city);
    void playerMove(const Value& city);
    void garrison(const Value& city);
    void evacuation(); // from wherever the player defends
    void attack(const Value& city);
    void refresh(const Value& city);

    // --- Boards
    void getLookAfter(); // those who fight for Tarquell
    void getLookjifenAfter(); // everybody's points
    // `show` gets the fights as a list of {info, result, time}.
    void getReport(std::function<void(const Value& reports)> show);
    void getReportFight(const Value& time); // plays one of them again

    // --- A country
    void getMembers(const Value& country, const std::string& name = "");
    void getText(const std::string& notice); // makes it the country's notice
    void getCandidates(const Value& country);
    void vote(const Value& ballot); // roleId, server and cid of the candidate; item_id, item_num
    void goldDonate(const Value& gift, const Value& country);
    void getAward(const Value& fields); // what the country owes the player
    void scienceLevelUp(const Value& fields);
    void trial(const Value& fields); // a fight; perhaps with new `candidates` in the reply
    void buyItem(const Value& offer, int count);

private:
    void refreshIfLost(const Value& city);
    void callInCity(const std::string& command, const Value& params, int done);
};
